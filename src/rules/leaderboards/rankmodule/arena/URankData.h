#pragma once

#include "engine/base/Log.h"

#include <string>
#include <vector>

/// An entry of a list of players that a game may show. Nothing fills these yet.
struct URankUser {
    std::string nickName = "--";
    std::string userId;
    std::string score = "0";
    int rank = 0;
    bool mySelf = false;

    void LogShow() const {
        Log::Information("nickName:" + nickName + " userId:" + userId + " rank:" + std::to_string(rank) +
                         " score:" + score);
    }
};

struct URankData {
    std::string overTime;
    std::string userCount;
    std::string imageUrl;
    URankUser mSelf;
    std::vector<URankUser> rankUsers;
};
