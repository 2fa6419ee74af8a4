/*
 * Defines the hooks that give data its packaged files; `LoadPackagedData` calls `text`.
 */
#include "data/Packaged.h"

Hook<std::optional<std::string>(std::string_view path)> Packaged::text;
Hook<bool(std::string_view path)> Packaged::exists;
Hook<std::vector<std::string>(std::string_view folder)> Packaged::under;
