/*
 * Does the arithmetic of grid places that is more than a line long: scaling, turning in quarter
 * steps and naming a place like a spreadsheet cell.
 */
#include "Rules/Data/Board/Coord.h"
#include <stdexcept>

namespace VRN2 {

void Coord::Describe(Engine::TypeBuilder<Coord>& type) {
    type.Namespace("VRN2.Data").WrittenField("x", &Coord::x).WrittenField("y", &Coord::y);
}

int Coord::operator[](int index) const {
    if (index != 0 && index != 1) throw std::out_of_range("A Coord has the indexes 0 and 1");
    return index == 0 ? x : y;
}

Coord Coord::operator/(float divisor) const {
    // The cast cuts off the fraction: 7 and -7 divided by 2 give 3 and -3.
    return {static_cast<std::int32_t>(static_cast<float>(x) / divisor),
        static_cast<std::int32_t>(static_cast<float>(y) / divisor)};
}

Coord Coord::operator*(Rotation rotation) const {
    // Turns about the origin: (3, 1) becomes (-1, 3) by R90 and (-3, -1) by R180. R0 and NUM leave
    // it as it is.
    switch (rotation) {
    case Rotation::R90:
        return {-y, x};
    case Rotation::R180:
        return {-x, -y};
    case Rotation::R270:
        return {y, -x};
    default:
        return *this;
    }
}

std::string Coord::ToString() const {
    std::string column;
    // Letters have no zero, hence the -1: 25 is "Z" and 26 is "AA". For 27 it puts down B, goes on
    // with 0 and puts A before it. A negative x gives no letters.
    for (int rest = x; rest >= 0; rest = rest / 26 - 1)
        column.insert(column.begin(), static_cast<char>('A' + rest % 26));
    return column + std::to_string(y + 1);
}

}
