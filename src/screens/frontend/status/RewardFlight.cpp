/*
 * Turns one reward into up to ten icons that grow and scatter around its starting point, then fly
 * to the counter's icon, bump it and fade out. Each stage starts the next when its movement ends:
 * FlyReward, FlyHome, Land. The stages share no state but what their callbacks carry.
 */
#include "screens/frontend/status/RewardFlight.h"

#include "app/audio/AudioManager.h"
#include "screens/frontend/status/PurseCounter.h"

namespace {

constexpr int MostPieces = 10;
constexpr float PieceSize = 56, LandedScale = 0.75f;
constexpr float BurstRadius = 96; ///< points
constexpr float GoldenAngle = 2.4f;

/// Like the seeds of a sunflower: evenly, and without a pattern that shows.
glm::vec2 Scattered(int piece, int pieces) {
    // The square root spreads the pieces evenly over the area instead of crowding them in the
    // middle. Of ten pieces, the first lies about 30 points out (96 times the root of 0.1) and the
    // last the full 96.
    const float angle = GoldenAngle * static_cast<float>(piece);
    const float far = std::sqrt(static_cast<float>(piece + 1) / static_cast<float>(pieces));
    return BurstRadius * far * glm::vec2(std::cos(angle), std::sin(angle));
}

void Land(ui::Object& piece, PurseCounter& counter, bool isHeard) {
    counter.Bump();
    if (isHeard)
        AudioManager::Instance()->PlaySound(UISound::Reward);
    piece.FadeTo(0, TweenAnimationManager::Instance()->EndRewardTime).OnEnd({&piece, &ui::Object::Free});
}

void FlyHome(ui::Object& piece, PurseCounter& counter, bool isHeard) {
    const TweenAnimationManager& feel = *TweenAnimationManager::Instance();
    piece.ScaleTo(glm::vec2(LandedScale), feel.SecondRewardFlyTime).With(ui::Ease::QuadIn);
    piece.MoveTo(counter.IconIn(*piece.Parent()), feel.SecondRewardFlyTime)
        .With(feel.Reward_SecondFly)
        .OnEnd(
            {&counter, [own = Ref(&piece), home = Ref(&counter), isHeard] { Land(*own, *home, isHeard); }});
}

} // namespace

void FlyReward(const RewardShowItem& reward, ui::Group& sky, PurseCounter& counter) {
    const TweenAnimationManager& feel = *TweenAnimationManager::Instance();
    const glm::vec2 start = reward.startPos + PieceSize / 2;
    // A reward of zero makes no pieces, so Scattered never divides by zero.
    const int pieces = std::min(reward.num, MostPieces);
    for (int i = 0; i < pieces; ++i) {
        ui::Object& piece = sky.Add(ui::MakeKind("loader"));
        piece.SetIcon(reward.url);
        piece.SetSize(glm::vec2(PieceSize));
        piece.SetPivot(glm::vec2(0.5f), true);
        piece.SetPosition(start);
        piece.SetScale(0);
        // Piece i starts i steps late. The first has no delay and lands after both flight times,
        // which is just when FlyRewards lets the count roll.
        const float wait = feel.CreateRewardTime * static_cast<float>(i);
        piece.ScaleTo(glm::vec2(1), feel.FirstRewardFlyTime / 2).After(wait).With(ui::Ease::BackOut);
        // Only piece 0 is heard, so a reward makes one sound however many pieces land.
        piece.MoveTo(start + Scattered(i, pieces), feel.FirstRewardFlyTime)
            .After(wait)
            .With(feel.Reward_firstFly)
            .OnEnd(
                {&counter, [own = Ref(&piece), home = Ref(&counter), i] { FlyHome(*own, *home, i == 0); }});
    }
}
