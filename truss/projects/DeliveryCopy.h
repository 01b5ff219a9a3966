// Copying a delivery, with all its trusses, to a new number in the same project.
#pragma once
#include <functional>
#include <string>

#include "truss/jobfiles/MemberIndex.h"
#include "truss/services/Services.h"

namespace trelvapi {

// A listener that hears the mark of each truss when it has been copied.
using CopyProgress = std::function<void(const std::string& mark)>;

// Copies the delivery, and answers how many trusses were copied. They count as not designed. A mark that the
// file lists under the new number already is passed over. All is one transaction: an error, which names what
// could not be copied, leaves the file as it was.
int duplicateDelivery(const Services& services, JobFile& job, const MemberKeys& delivery,
                      const std::string& newNumber, const CopyProgress& copied = {});

}  // namespace trelvapi
