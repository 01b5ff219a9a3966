// Reads the fields of a text file one after the other: separated by commas or line ends, blanks around them
// dropped, and with quotes around a field that holds commas or such blanks.
#pragma once
#include <string>
#include <vector>

#include "Value.h"

namespace platform {

class FieldReader {
public:
    explicit FieldReader(std::string content) : text(std::move(content)) {}

    // The next line that is not blank, without the blanks around it; its first field is read next. Empty at
    // the end.
    std::string peekLine();
    void skipLine();

    std::string field();                         // Error 62 past the last one
    std::vector<std::string> fields(int count);  // they may go on in the next line
    std::vector<std::string> lineFields();       // all that are left of this one

private:
    void skipBlanks();

    std::string text;
    std::size_t position = 0;
    bool afterComma = false;
};

}  // namespace platform
