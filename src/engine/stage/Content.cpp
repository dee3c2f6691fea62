#include "engine/stage/Content.h"

namespace stage {

Content::Content(const std::string& folder)
    : library(folder + "/models"), skeleton(library.Get("person")),
      clips(folder + "/clips", "people.clips", skeleton), machine(folder + "/clips", "person.machine", clips),
      layers(physics::Layers::Read(folder + "/clips", "layers.txt")) {}

} // namespace stage
