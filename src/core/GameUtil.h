#pragma once

#include "engine/base/Date.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Lenient conversions of texts: what cannot be read counts as 0, false or nothing. Draws, curves and names
/// that many need.
namespace GameUtil {

/// A whole decimal number of 32 bits; white space around it is no matter.
int ToInt(std::string_view text);
/// A decimal number; commas may group its digits.
float ToFloat(std::string_view text);
/// Only "True" is true.
inline bool ToBool(std::string_view text) { return text == "True"; }
/// See ReadDate; the first moment of the year 1 for anything else.
Date ToDateTime(std::string_view text);
glm::vec2 ToVector2(std::string_view text); ///< "1,2"
glm::vec3 ToVector3(std::string_view text); ///< "1,2,3" or "(1, 2, 3)"
/// All parts between the separators; an empty text is one empty part.
std::vector<std::string> ToListString(std::string_view text, char separator = ',');

/// An index, drawn by weight. 0 when nothing has any.
int Odds(std::span<const int> weights);
int GetRandom(int min, int max); ///< without `max`
/// Different numbers in the order drawn, as many as there are.
std::vector<int> GetRandom(int count, int minNum, int maxNum);

/// Three ways to mix a list. This one puts the first element last and spreads the others in front of it.
template <class T> std::vector<T> Shuffle(const std::vector<T>& list) {
    std::vector<T> mixed;
    for (const T& element : list)
        mixed.insert(mixed.begin() + GetRandom(0, static_cast<int>(mixed.size())), element);
    return mixed;
}
/// Every order can come out.
template <class T> std::vector<T> RandomSortList(const std::vector<T>& list) {
    std::vector<T> mixed;
    for (const T& element : list)
        mixed.insert(mixed.begin() + GetRandom(0, static_cast<int>(mixed.size()) + 1), element);
    return mixed;
}
/// In place. Two elements always change places.
template <class T> std::vector<T>& ShuffleNew(std::vector<T>& list) {
    for (T& element : list)
        std::swap(element, list[static_cast<std::size_t>(GetRandom(0, static_cast<int>(list.size()) - 1))]);
    return list;
}

/// A curve through the points, sampled every `step` of its parameter (1 from point to point) or, when
/// `uniform`, about every `step` metres. Two points come back as they are.
std::vector<glm::vec3> GenerateSplinePoints(std::vector<glm::vec3> points, float step, bool uniform);
/// The straight line through (inA, outA) and (inB, outB), also beyond them.
float LinearTranfer(float value, float inA, float inB, float outA, float outB);

/// "0.25 KB / 0.50 KB", in the unit that suits the total. Empty when a number is negative.
std::string FormatBytes(std::int64_t done, std::int64_t total);

/// Hosts keep name and country as one text: "Falcon*7".
std::string ToNickName(std::string_view text);
std::string ToCountryID(std::string_view text); ///< "0" when there is none from 0 to 53
std::vector<std::string> GetVersionNumbers();   ///< of the operating system

} // namespace GameUtil
