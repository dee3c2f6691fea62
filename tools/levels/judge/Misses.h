#pragma once

#include "levels/judge/Trial.h"

class SceneObject;

namespace levels {

/// Shots through what is drawn of a target that fly on or end before it: of his head, of his trunk, or of a
/// thing.
class Misses {
public:
    void See(const Trial& trial, const std::string& target); ///< once a second or so
    void SeeThings(const Trial& trial);

    std::map<std::string, std::string> faults; ///< by what is missed

private:
    struct Part;
    void Judge(const Trial& trial, const Part& part);

    std::set<std::string> seen_; ///< poses at their places
};

} // namespace levels
