#pragma once

/// Each dialog in its shapes, for the gallery of pictures.
void AddDialogExhibits();
