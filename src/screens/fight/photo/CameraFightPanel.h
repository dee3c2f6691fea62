#pragma once

#include "app/ui/FairyUIBase.h"
#include "gameplay/shooting/player/PhotoElement.h"

class FightKeys;
namespace picture {
class Target;
}

/// The controls of a fight with the camera: shutter, zoom, pause, the film, and the pictures that are still
/// to be taken. From the press until a picture is put away nothing else answers, and with a good picture the
/// world stands still; time goes on whatever ends that.
class CameraFightPanel : public FairyUIBase {
public:
    static inline Ref<CameraFightPanel> Instance;

    int GetSightDis() const; ///< the zoom, 0 to 100
    bool IsTakingPicture() const { return inCameraPlay_; }
    void OnClose() { DestoryCurPanel(); }
    /// After a picture: 0 a mask, 1 a gull, 2 an owl, 3 nothing.
    void Startle(int fright);

    void OnInit() override;
    void OnAddEvent() override;
    void DoShowAnimation() override;
    void OnFrame() override;
    void OnDisabled() override;
    const FieldList& Fields() const override;

private:
    struct Frame : ui::View { ///< of the film
        Ref<ui::Controller> state;
        const FieldList& Fields() const;
    };
    struct Hint : ui::View { ///< a picture to be taken
        Ref<ui::Object> tick;
        Ref<ui::Transition> complete, flash;
        const FieldList& Fields() const;
    };
    struct Show : ui::View {
        Ref<ui::Picture> image_photo;
        Ref<ui::Text> text_maxscore0, text_caption;
        Ref<ui::Controller> festival;
        const FieldList& Fields() const;
    };
    struct Guide : ui::View {
        Ref<ui::Transition> loop;
        const FieldList& Fields() const;
    };

    void WeaponSightChangedCallback(float value);
    void FightingPanelStateChange(int index);
    void SliderGunChangedCallback(float value);
    void ShowFilm();
    void TimeRunsShort();
    void CreatePhotoList();
    void UpdateZoomText();
    void FitFinder();
    void LeadOn();
    void CheckTourist2Start();
    bool CameraCanShoot() const;
    static bool IsWanted(const PhotoElement& element); ///< by the level, and not taken yet

    void Shoot();
    void TestCamera();
    void SetTaking(bool taking);
    static const char* TextOfMiss(PhotoError error);
    void ShowWrongShot(PhotoError error);
    void ShowPicture(const std::shared_ptr<picture::Target>& photo, int score);
    void Develop();
    void TickOff();
    void Finish();
    void CheckFilm() const;

    int nowPhotoTargetNum_ = 0, nowSuccessNum_ = 0; ///< pictures that the level needs, and has
    bool inCameraPlay_ = false;
    PhotoElement taken_; ///< what the picture that is shown was taken of
    Ref<FightKeys> keys_;

    Ref<ui::Button> btn_camerashot, btn_pause;
    Ref<ui::Slider> slider_gun;
    ui::Child<ui::Object> slider_grip{"slider_gun.grip"};
    Ref<ui::Group> com_cameramask;
    Ref<ui::Text> text_filmroll, text_wrongtip, text_name, text_zoom;
    Show com_photoshow;
    Guide com_targetguide;
    ui::Cells<Hint> list_photohint;
    ui::Cells<Frame> list_filmroll;
    Ref<ui::Controller> state, photoshow, rightman, festival, tipguide;
    Ref<ui::Transition> shot_1, successShow, wrongShot, wrongShotText, jumpscare1, jumpscare2, jumpscare3,
        jumpempty;
};
