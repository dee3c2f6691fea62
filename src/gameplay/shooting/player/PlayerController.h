#pragma once

#include "gameplay/shooting/player/PhotoElement.h"

#include "core/Types.h"

#include <functional>
#include <memory>
#include <optional>

namespace physics {
class Collider;
}
namespace picture {
class Camera;
class Target;
} // namespace picture
class CameraMove;
class CameraPlayer;
class CameraWeapon;
class WeaponController;
class WeaponData;

/// Who looks through the scope: health, shield, the weapon in hand and the cameras; in photo missions also
/// the pictures. Part of every level; walking players and those of matches derive from it.
class PlayerController : public Component {
public:
    static inline Ref<PlayerController> Instance; ///< the one that was made last

    enum class FightMode { Gun, Photo };
    enum class PlayerMode { Static, Move }; ///< in one place, or walking between several

    // Authored.
    FightMode fightMode = FightMode::Gun;
    PlayerMode playerMode = PlayerMode::Static;
    float maxHp = 100, maxShield = 0;
    Ref<picture::Camera> playerCamera;
    Ref<picture::Camera> moveCamera, weaponCamera; ///< may be absent
    Ref<picture::Camera> skyCamera, specialCamera; ///< made when absent
    Ref<SceneObject> weaponContainer;
    /// What a shot frightens: people around the weapon, and around the hit when that is switched on.
    PanicLevel shotPanicLevel = PanicLevel::Level_2;
    float shotPanicRadius = 100;
    bool bulletPanicAble = false;
    PanicLevel bulletPanicLevel = PanicLevel::Level_2;
    float bulletPanicRaius = 5;

    float curHp = 100, curShield = 0;
    std::uint32_t shootMask = 0; ///< layers that a shot can hit

    virtual bool IsAlive() const { return curHp > 0; }
    float HpPercent() const { return curHp / maxHp; }
    std::string HpPercentString() const; ///< "73/100"
    bool CheckHpError() const { return curHp <= 10; }
    bool CheckFullHp() const { return curHp >= maxHp; }
    bool CheckHpWarn() const { return curHp <= maxHp * 25 * 0.01f; }
    int GetRageRatio() const;  ///< whole tenths of the health that are lost
    int GetWeaponType() const; ///< 1 for a rifle, 2 for a special weapon

    CameraPlayer* playerCameraCtrl() const;
    CameraMove* moveCameraCtrl() const;     ///< null without one
    CameraWeapon* weaponCameraCtrl() const; ///< also one that stands elsewhere
    WeaponController* WeaponCtrl() const;   ///< null with empty hands

    /// Nothing happens after the death, and once the fight is decided: foes who are left shoot on.
    virtual void OnHit(float damage, glm::vec3 hitPoint, physics::Collider* collider, float force,
                       glm::vec3 direction, HitPos pos, HitType type,
                       const std::function<void(PlayerController*)>& dieCallback = {});
    void AddHp(float hp); ///< a run's cards make it more, and may turn what is too much into shield
    void AddHpAll() { AddHp(maxHp); }
    void AddCurShield(float shield);
    void AddMaxShield(float shield);
    virtual void OnRevive() {}

    // --- Photo missions
    using Photo = std::shared_ptr<picture::Target>;
    /// Photo, what it shows, its points; after an error none of them.
    using ShotCallback = std::function<void(const Photo&, const PhotoElement*, int, PhotoError)>;

    std::vector<PhotoElement> photoElementList; ///< what can be taken now, in the order in which it came up
    std::vector<Photo> textureList;             ///< all that were taken
    std::vector<int> photoScoreList;
    float sightDis = 0; ///< the zoom of the photo window, 0 to 100; the window writes it

    /// The part of the picture in which a subject counts, in shares from the bottom left, and its middle:
    /// that of the lens, so that what stands there stays there while one zooms.
    static constexpr glm::vec2 PhotoFrameLow{0.25f, 0.2f}, PhotoFrameHigh{0.75f, 0.8f},
        PhotoMiddle{0.5f, 0.5f};
    bool IsInPhotoFrame(const PhotoElement& element) const { return DistanceInFrame(element).has_value(); }
    /// How far from its middle he is, or the nearest of those who belong to it. Nothing: none is in it.
    std::optional<float> PartInPhotoFrame(const PhotoElement& element) const;
    /// What a picture of it has to show, wherever the camera looks: of somebody without what a wall hides.
    std::vector<glm::vec3> PartsInSight(const SceneObject& subject) const;
    int GetPhotoScore(const PhotoElement& element) const; ///< 0 outside the frame, else 50 to 100
    bool CheckZoomValid() const;
    /// Stops the game time before it calls back with a photo; whoever shows it lets the time go on.
    void TakeShot(const ShotCallback& callback);
    void RegisterPhotoScore(int score) { photoScoreList.push_back(score); }
    int GetPhotoScoreAverage() const;
    Photo CaptureFrame() const; ///< what the frame shows; null without a camera

    void OnCreated() override;
    void OnFirstFrame() override;
    const FieldList& Fields() const override;

protected:
    virtual void InitHp(); ///< with what the gear gives, where that counts
    virtual void InitShield() { curShield = maxShield; }
    virtual void LoadWeapon(); ///< what the player owns and has in hand, or what the mission hands out
    virtual void CardUsedCallback();
    virtual void HealthChanged() {} ///< or the shield

    /// Puts this weapon into the hands, instead of what they held. False when there is no such weapon.
    bool HoldWeapon(std::shared_ptr<WeaponData> data);

private:
    void Init();
    void MakeCamera(Ref<picture::Camera>& camera, const char* name);
    void TryWeaponTrial();
    void TryUpdateHp();
    void PhotoValidCallback(SceneObject* object, int id, bool valid);
    bool IsSeen(const SceneObject& subject, glm::vec3 part) const;
    std::optional<float> DistanceInFrame(glm::vec3 point) const;
    std::optional<float> DistanceInFrame(const Ref<SceneObject>& subject) const;
    std::optional<float> DistanceInFrame(const PhotoElement& element) const;
    const PhotoElement* SubjectInFrame() const;
    void TakePhoto(PhotoElement element, int score, const ShotCallback& callback);

    Ref<WeaponController> weaponCtrl;
    float weightOfHits_ = 1;
};

constexpr auto NamesOf(PlayerController::FightMode) {
    return std::to_array<std::string_view>({"Gun", "Photo"});
}
constexpr auto NamesOf(PlayerController::PlayerMode) {
    return std::to_array<std::string_view>({"Static", "Move"});
}
