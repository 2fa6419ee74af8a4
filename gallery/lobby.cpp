#include "gallery/Exhibit.h"

namespace gallery {
namespace {

const Room room{
    Exhibit("arena", "veteran", {"UIMainMenu/arena_btn"}),
    Exhibit("arena-searching", "veteran", {"UIMainMenu/arena_btn", Hurried("UIFightWait_v02/locker"), Wait(1)}),
};

}  // namespace
}  // namespace gallery
