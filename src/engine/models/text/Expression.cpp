/*
 * Calculates an expression straight from its text, without building a tree. Each level of
 * precedence is a method that calls the next tighter one: comparisons, then sums, then products,
 * then single values, and brackets lead back to the top. All of them eat from the front of the
 * same rest of the text, so what is left at the end was not understood and throws. An unknown word
 * is no error by itself; it becomes text, and throws only where a number is needed.
 */
#include "engine/models/text/Expression.h"

#include <cctype>
#include <charconv>
#include <cmath>

namespace models {

namespace {

double NumberOf(const Value& value) {
    if (value.IsText())
        throw ExpressionError("'" + value.text + "' is neither a number nor a parameter");
    return value.number;
}

class Calculator {
public:
    Calculator(std::string_view expression, const Names& names)
        : rest_(expression), all_(expression), names_(names) {}

    Value Result() {
        Value value = Comparison();
        if (!rest_.empty())
            Fail();
        return value;
    }

private:
    // Takes one comparison at most, so `1<2<3` fails on the rest `<3`, while `(1<2)<3` works.
    // Equality does without NumberOf, so that words can be compared too.
    Value Comparison() {
        Value left = Sum();
        if (Take("=="))
            return {left == Sum() ? 1. : 0., {}};
        if (Take("!="))
            return {left == Sum() ? 0. : 1., {}};
        if (Take("<"))
            return {NumberOf(left) < NumberOf(Sum()) ? 1. : 0., {}};
        if (Take(">"))
            return {NumberOf(left) > NumberOf(Sum()) ? 1. : 0., {}};
        return left;
    }

    // The loop joins from the left: `8-3-2` is 5-2, so 3. In `2+3*4` the product is taken whole
    // before it is added, which gives 14.
    Value Sum() {
        Value left = Product();
        while (true) {
            if (Take("+"))
                left = {NumberOf(left) + NumberOf(Product()), {}};
            else if (Take("-"))
                left = {NumberOf(left) - NumberOf(Product()), {}};
            else
                return left;
        }
    }

    // Division by zero is not caught here and follows the rules of floating point. The remainder
    // has the sign of the left side: `-1%3` is -1.
    Value Product() {
        Value left = Single();
        while (true) {
            if (Take("*"))
                left = {NumberOf(left) * NumberOf(Single()), {}};
            else if (Take("/"))
                left = {NumberOf(left) / NumberOf(Single()), {}};
            else if (Take("%"))
                left = {std::fmod(NumberOf(left), NumberOf(Single())), {}};
            else
                return left;
        }
    }

    Value Single() {
        // Calls itself, so a minus may also follow another sign, as in `2*-3`, and it binds
        // tighter than a product.
        if (Take("-"))
            return {-NumberOf(Single()), {}};
        if (Take("(")) {
            Value inside = Comparison();
            if (!Take(")"))
                Fail();
            return inside;
        }
        const bool digit =
            !rest_.empty() && (rest_[0] == '.' || std::isdigit(static_cast<unsigned char>(rest_[0])));
        return digit ? Number() : Name();
    }

    Value Number() {
        double number = 0;
        // Stops at the first character that cannot belong to the number: `2x` gives 2 and leaves
        // `x`, on which Result fails.
        const auto [end, error] = std::from_chars(rest_.data(), rest_.data() + rest_.size(), number);
        if (error != std::errc{})
            Fail();
        rest_.remove_prefix(static_cast<std::size_t>(end - rest_.data()));
        return {number, {}};
    }

    Value Name() {
        std::size_t length = 0;
        while (length < rest_.size() &&
               (std::isalnum(static_cast<unsigned char>(rest_[length])) || rest_[length] == '_'))
            ++length;
        if (length == 0)
            Fail();
        const std::string_view word = rest_.substr(0, length);
        rest_.remove_prefix(length);
        const auto known = names_.find(word);
        return known != names_.end() ? known->second : Value{0, std::string(word)};
    }

    // Skips no spaces, so an expression has to be written without them.
    bool Take(std::string_view sign) {
        if (!rest_.starts_with(sign))
            return false;
        rest_.remove_prefix(sign.size());
        return true;
    }

    [[noreturn]] void Fail() const { throw ExpressionError("cannot calculate '" + std::string(all_) + "'"); }

    std::string_view rest_;
    std::string_view all_;
    const Names& names_;
};

} // namespace

Value Evaluate(std::string_view expression, const Names& names) {
    return Calculator(expression, names).Result();
}

double EvaluateNumber(std::string_view expression, const Names& names) {
    return NumberOf(Evaluate(expression, names));
}

} // namespace models
