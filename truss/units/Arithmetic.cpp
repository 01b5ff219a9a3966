#include "Arithmetic.h"

#include <algorithm>
#include <cmath>

#include "platform/Numbers.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr int deepestNesting = 32;

// A fault gives NaN, which every later step keeps.
class Parser {
public:
    explicit Parser(Text text) : rest(text) {}

    double whole() {
        const double value = sum(0);
        return rest.empty() ? value : NAN;
    }

private:
    double sum(int depth) {
        for (double value = product(depth);;) {
            if (take('+')) {
                value += product(depth);
            } else if (take('-')) {
                value -= product(depth);
            } else {
                return value;
            }
        }
    }

    double product(int depth) {
        for (double value = factor(depth);;) {
            if (take('*')) {
                value *= factor(depth);
            } else if (take('/')) {
                const double divisor = factor(depth);
                value = divisor == 0 ? NAN : value / divisor;
            } else {
                return value;
            }
        }
    }

    double factor(int depth) {
        if (depth > deepestNesting) return NAN;
        if (take('-')) return -factor(depth + 1);
        if (take('+')) return factor(depth + 1);
        if (!take('(')) return number();
        const double value = sum(depth + 1);
        return take(')') ? value : NAN;
    }

    double number() {
        const Text digits = rest.substr(0, rest.find_first_not_of("0123456789."));
        rest.remove_prefix(digits.size());
        return wholeNumber(digits).value_or(NAN);
    }

    bool take(char sign) {
        rest.remove_prefix(std::min(rest.find_first_not_of(' '), rest.size()));
        if (!rest.starts_with(sign)) return false;
        rest.remove_prefix(1);
        return true;
    }

    Text rest;
};

}  // namespace

std::optional<double> evaluate(Text expression) {
    const double value = Parser(expression).whole();
    if (!std::isfinite(value)) return {};
    return value;
}

}  // namespace trelvapi
