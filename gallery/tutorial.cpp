#include "gallery/Exhibit.h"
#include "harness/Pupil.h"

namespace gallery {
namespace {

const Room room{
    Exhibit("lesson-name", "new"),
};

}  // namespace
}  // namespace gallery
