// How a caller tells the refusal of a design from other errors.
#pragma once

namespace selvara {

constexpr char designRefusalSource[] = "clsInputData.checkInput";  // of the error

}  // namespace selvara
