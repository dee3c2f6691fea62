#pragma once

#include "core/TSingleton.h"
#include "data/records/ModeRecords.h"
#include "data/saves/ISaveAble.h"

/// How often the shooting range can be played today: some rounds are free, then there is one for the VIP, and
/// one for a film. Only a won round uses one up. They come back when the clock is set on a new day.
class TargetManager : public TSingleton<TargetManager>, public ISaveAble<TargetSaveData> {
public:
    int FreeRounds() const; ///< that are left, with the VIP's and the one that a film has paid for
    int FilmRounds() const; ///< that are left: 1 or 0
    void PayByFilm() { isPaidByFilm_ = true; } ///< until that round is won, however often it is begun
    /// The next one costs a film.
    bool NeedsFilm() const { return FreeRounds() == 0 && FilmRounds() > 0; }
    bool HasRound() const { return FreeRounds() > 0 || FilmRounds() > 0; }

    /// Of a won round, in coins: the base, and half of it on top.
    struct Pay {
        int base, bonus;
        int Total() const { return base + bonus; }
    };
    static Pay GetPay();
    /// Pays a won round and counts it. To be asked as soon as it is won: who ends the program before the
    /// result shows has won.
    void SettleWin();
    void CountWin(); ///< against the free rounds first; one that was won beyond the day's last is not kept

    TargetSaveData Save() const override { return data_; }
    void Load(const TargetSaveData* stored) override;
    void OnCreated() override;

private:
    int UnusedFree() const;
    void GotServerTimeCallback();
    void BeginDay();

    TargetSaveData data_;
    bool isPaidByFilm_ = false;
};
