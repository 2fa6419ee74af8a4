#include "cards/collection/UICopySquad.h"
#include "gallery/Exhibit.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

const Room room{
    Exhibit("copy-squad", "veteran", {[] { PanelOf<UICopySquad>()->Set({}); }}),
};

}  // namespace
}  // namespace gallery
