#include "platform/Gallery.h"

#include "engine/system/Files.h"
#include "platform/StandIn.h"

void Gallery::Pick(bool several, std::function<void(const Choice&)> done) {
  StandIn::Record(several ? "pick pictures" : "pick a picture");
  StandIn::Answer("gallery", StandIn::Outcome::Success, [several, done = std::move(done)](bool success) {
    // Success with an empty folder leaves files empty and forbidden false, so the caller can tell
    // it from a refusal.
    Choice choice{.forbidden = !success};
    // On a desktop the player's pictures are those in this folder.
    std::string folder = Files::DataFolder() + "/gallery";
    if (success)
      for (const std::string& name : Files::List(folder)) {
        choice.files.push_back(folder + "/" + name);
        if (!several) break;
      }
    done(choice);
  });
}
