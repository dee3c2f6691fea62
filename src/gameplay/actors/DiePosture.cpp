#include "gameplay/actors/DiePosture.h"

#include "core/GameUtil.h"

FIELDS(DiePosture::Anim, apply, bulletAnimList, hitAnimList)
FIELDS(DiePosture::Bone, apply, hipAnimList)
FIELDS(DiePosture, anim, bone)

namespace {

constexpr const char *DieGas = "507", *DieElectric = "501";

std::string Draw(const std::vector<DieAnim>& anims, DieAnim otherwise) {
    const DieAnim drawn =
        anims.empty()
            ? otherwise
            : anims[static_cast<std::size_t>(GameUtil::GetRandom(0, static_cast<int>(anims.size())))];
    return std::to_string(static_cast<int>(drawn));
}

} // namespace

std::string DiePosture::GetDieAnim(HitType type, bool atHips) const {
    if (type == HitType::Gas)
        return DieGas;
    if (type == HitType::Electric)
        return DieElectric;
    if (bone.apply && atHips)
        return Draw(bone.hipAnimList, DieAnim::DieClutchGroin);
    if (!anim.apply)
        return "";
    return type == HitType::Collide ? Draw(anim.hitAnimList, DieAnim::DieCrushed2)
                                    : Draw(anim.bulletAnimList, DieAnim::DieFallBackward);
}
