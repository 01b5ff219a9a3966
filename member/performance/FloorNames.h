// The floor checks' interface, under the names by which this program knows it.
#pragma once
#include "floor/IPerformance.h"

namespace selvara {

using flooring::FloorCalculation;
using flooring::FloorJoist;
using flooring::IPerformance;
using flooring::PerformanceListCode;
using enum PerformanceListCode;

}  // namespace selvara
