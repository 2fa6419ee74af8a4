#pragma once

#include "data/ServerError.h"

namespace practice {

using Error = ServerError::Code;

}  // namespace practice
