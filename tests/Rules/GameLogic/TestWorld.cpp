#include "Rules/Action/TestWorld.cpp" // the tests of the actions play in the same world
