/*
 * Looks up, by art id, where the face is on a picture and which way it looks. The table is
 * compiled in and read through GetSettings alone.
 */
#include "ui/toolkit/widgets/CardArtHelper.h"

#include <array>

namespace {

// Written only for faces that look left; an entry without it keeps the struct's default {1, 0}.
constexpr Vec2 kLeft{-1, 0};

/// From art 1 on.
constexpr std::array kFaces = std::to_array<CardArtHelper::CardArtSettings>({
    {{-1, -65}},        {{22, -65}},         {{-11, -70}},       {{6, -65}},         {{-15, -55}, kLeft},
    {{38, -70}, kLeft}, {{18, -54}},         {{5, -67}},         {{10, -58}, kLeft}, {{-19, -56}, kLeft},
    {{25, -56}, kLeft}, {{1, -64}},          {{18, -51}, kLeft}, {{8, -64}},         {{0, -66}, kLeft},
    {{15, -59}},        {{-44, -54}},        {{12, -51}},        {{2, -62}},         {{20, -65}},
    {{5, -50}},         {{15, -61}, kLeft},  {{-26, -47}},       {{-9, -46}},        {{-9, -71}},
    {{-9, -50}, kLeft}, {{-5, -73}},         {{5, -73}, kLeft},  {{-9, 8}},          {{-6, -53}, kLeft},
    {{14, -62}, kLeft}, {{0, -50}},          {{39, -50}},        {{25, -69}},        {{1, -58}},
    {{-13, -55}},       {{-17, 53}, kLeft},  {{7, -71}},         {{-9, -44}},        {{-7, -73}, kLeft},
    {{10, -43}},        {{12, -51}},         {{20, -70}},        {{28, -57}},        {{12, -71}, kLeft},
    {{26, -54}, kLeft}, {{-34, -72}, kLeft}, {{20, -62}},        {{-13, -73}},       {{14, -51}, kLeft},
    {{0, -64}},         {{-14, 39}},         {{0, -71}},         {{24, -71}, kLeft}, {{3, -71}},
    {{-23, -62}},       {{2, -51}},          {{32, -60}, kLeft}, {{2, -73}, kLeft},  {{20, -41}, kLeft},
    {{-32, -50}},
});

}  // namespace

// The id is a place in the table, so an entry put in the middle would shift the arts after it. Id
// 1 reads index 0, and id 5 reads index 4, which is {-15, -55} looking left. There are 61 entries,
// so 0, a negative id or 62 gets default settings instead of a read outside the array.
CardArtHelper::CardArtSettings CardArtHelper::GetSettings(int id) {
  return id >= 1 && id <= static_cast<int>(kFaces.size()) ? kFaces[id - 1] : CardArtSettings();
}
