#pragma once

#include <string>
#include <vector>

/// Collects the errors that are logged while it lives and that nobody has asked a LogWatch about: `Has` takes
/// those that it finds, `Errors` and `Lines` all of their watch. What is left fails a test.
class OverlookedErrors {
public:
    OverlookedErrors();
    ~OverlookedErrors();
    OverlookedErrors(const OverlookedErrors&) = delete;
    OverlookedErrors& operator=(const OverlookedErrors&) = delete;

    std::vector<std::string> Texts() const;

private:
    std::vector<std::string> texts_;
};
