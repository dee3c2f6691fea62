#pragma once

#include "engine/files/Resources.h"

#include <functional>
#include <map>
#include <set>
#include <string>

/// One look at the content: which files are meant, and the faults found in them.
class Findings {
public:
    /// Without words all files are meant, else those whose path holds one of them.
    explicit Findings(std::vector<std::string> words) : words_(std::move(words)) {}

    const Resources& content = Resources::Packed();
    std::set<std::string> faults; ///< each begins with its file

    bool Means(std::string_view file);
    bool MeansAll() const { return words_.empty(); }
    bool HasMeantAny() const { return hasMeantAny_ || words_.empty(); }
    /// Calls `check` with the name of each file that is meant, such as "people/Cook" for ("templates",
    /// ".json"). What it throws is a fault of that file.
    void Each(const std::string& folder, std::string_view extension,
              const std::function<void(const std::string& name)>& check);
    void Report(const std::string& file, const std::string& fault); ///< puts the file in front where it lacks

private:
    std::vector<std::string> words_;
    bool hasMeantAny_ = false;
};

/// A check stands in a file of its own in checks/, which bears its name, and is a test of its own:
///     const Check shop("Shop", [](Findings& findings) { .. });
/// What the packer reads is checked there, and a name that must lead somewhere is a line in content/checks/.
struct Check {
    using Run = void (*)(Findings&);
    Check(const char* name, Run run) { All()[name] = run; }
    static std::map<std::string, Run>& All();
};
