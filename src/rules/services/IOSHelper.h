#pragma once

#include "core/TSingleton.h"

/// How much of the width windows leave free beside a notch, by device.
class IOSHelper : public TSingleton<IOSHelper> {
public:
    struct Device {
        int type = 0;
        float offset = 0;
        float horizontalRatio = 1;
        const FieldList& Fields() const;
    };
    std::vector<Device> devices;
    int testDevice = 0; ///< the type that counts

    float GetProOffest() const; ///< 0.03 for a device that is not listed

    const FieldList& Fields() const override;
};
