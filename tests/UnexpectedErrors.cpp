// The engine catches what a hook throws, logs it and goes on. So that no test passes over that, an error in
// the log fails the test that did not ask a LogWatch about it.

#include "engine/base/OverlookedErrors.h"

#include <gtest/gtest.h>

#include <map>
#include <optional>

namespace {

class UnexpectedErrors : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { log_.emplace(); }

    /// Comes after the end of the fixture, and before the result is printed.
    void OnTestEnd(const testing::TestInfo& test) override {
        std::map<std::string, int> errors;
        for (const std::string& error : log_->Texts())
            ++errors[error];
        log_.reset();
        for (const auto& [error, times] : errors)
            ADD_FAILURE_AT(test.file(), test.line()) << "An error in the log, " << times << " x: " << error;
    }

    std::optional<OverlookedErrors> log_;
};

[[maybe_unused]] const bool listens = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new UnexpectedErrors);
    return true;
}();

} // namespace
