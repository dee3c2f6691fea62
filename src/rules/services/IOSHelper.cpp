/*
 * Works out the free width from the listed device whose type equals testDevice.
 */
#include "rules/services/IOSHelper.h"

FIELDS(IOSHelper::Device, type, offset, horizontalRatio)
FIELDS(IOSHelper, devices, testDevice)

float IOSHelper::GetProOffest() const {
    // The first match counts.
    const auto device = std::ranges::find(devices, testDevice, &Device::type);
    return device == devices.end() ? 0.03f : device->offset * device->horizontalRatio;
}
