#include "clan/UIDialogLeaveClan.h"
#include "gallery/Exhibit.h"

namespace gallery {
namespace {

const Room room{
    Exhibit("leave-clan", "veteran", {UIDialogLeaveClan::Show}),
};

}  // namespace
}  // namespace gallery
