#pragma once

#include "host/HostJson.h"

#include <functional>

namespace UCommonModule::Models {

/// A record that is filled from a reply.
struct IResult {
    virtual ~IResult() = default;
    virtual bool Parse(const nlohmann::json& object) = 0; ///< whether it is valid
};

/// What all replies have.
struct BaseResult {
    nlohmann::json ServerData;
    int StatusCode = 0;
    std::string Msg;

    void ParseFromJson(const nlohmann::json& object) {
        ServerData = object;
        StatusCode = JsonExtension::optInt(object, "status", -1);
        Msg = JsonExtension::optString(object, "msg", "");
    }
};

} // namespace UCommonModule::Models

namespace UCommonModule::ServerResultCall {

/// The record stays as it was made when the text is no JSON object.
template <std::derived_from<Models::IResult> Result>
void Call(std::string_view text, const std::function<void(const Result&)>& callback) {
    Result result;
    if (const auto object = JsonHelper::ParseToJson(text))
        result.Parse(*object);
    if (callback)
        callback(result);
}

} // namespace UCommonModule::ServerResultCall
