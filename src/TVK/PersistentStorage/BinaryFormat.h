#pragma once
#include <cstdint>
#include <string_view>

// The parts of the binary remoting format [MS-NRBF] that the storage's record needs.

namespace TVK::BinaryFormat {

enum class Record : std::uint8_t {
    Header = 0,
    ClassWithId = 1,
    SystemClass = 4,
    Class = 5,
    Text = 6,
    Array = 7,
    Reference = 9,
    Null = 10,
    End = 11,
    Library = 12
};
enum class MemberType : std::uint8_t { Primitive = 0, Text = 1, Object = 2, SystemClass = 3, Class = 4 };
enum class Primitive : std::uint8_t { Int32 = 8, Single = 11 };

inline constexpr std::string_view SaveDataLibrary =
    "TVK.PersistentStorage, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";
inline constexpr std::string_view SaveDataClass = "TVK.Storage.CustomPersistentStorage+SaveData";
inline constexpr std::string_view CoreLibrary =
    ", mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";
inline constexpr std::string_view Generic =
    "System.Collections.Generic."; ///< begins the name of every other class

}
