#include "Engine/UI/UIRect.h"
#include <gtest/gtest.h>
