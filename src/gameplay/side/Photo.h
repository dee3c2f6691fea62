#pragma once

#include "core/EventsManager.h"

struct PhotoElement;

/// Makes its object a subject for the camera, as the events of the mission go: each order opens or closes it
/// under a number. Of several orders that one event starts the last one stays.
class Photo : public Component {
public:
    enum class State { None, Delay, Photo, Complete };
    enum class Type { ON, OFF };

    struct PhotoAction {
        std::vector<EventsManager::Event> triggerEvents; ///< any of them begins it
        float delay = 0;                                 ///< seconds
        Type type = Type::ON;
        int photoId = 0;
        float duration = 0; ///< seconds that it stays open; 0: until something closes it

        State state = State::None;
        float timerAction = 0; ///< seconds in this state
        const FieldList& Fields() const;
    };

    std::vector<PhotoAction> photoActions;
    std::vector<Ref<SceneObject>> company; ///< that has to be in the picture too
    float tall = 0;                        ///< metres of a thing that are enough of a picture

    static std::vector<Ref<SceneObject>> ShownBy(const PhotoElement& element); ///< he, and his company

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    const FieldList& Fields() const override;

private:
    void HandleNotifEvent(const EventsManager::Thrown& event);
    void Enter(std::size_t action);
    void ChangeState(State state);
    bool IsAble() const;

    std::optional<std::size_t> curPhotoAction_;
};

constexpr auto NamesOf(Photo::Type) { return std::to_array<std::string_view>({"ON", "OFF"}); }
