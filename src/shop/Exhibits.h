#pragma once

/// Each pop-up in its shapes, for the gallery of pictures.
void AddPopUpExhibits();
