#pragma once
#include <string>
#include <string_view>

namespace Engine {

/// Small settings of this device: whole numbers, decimal numbers and texts by key. They are read from their
/// file at the first use and work before anything else was started. A key holds one value; asking for it as
/// another kind answers the default. Main thread only.
namespace Preferences {

int GetInt(std::string_view key, int otherwise = 0);
float GetFloat(std::string_view key, float otherwise = 0);
std::string GetText(std::string_view key, std::string_view otherwise = {});

void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetText(std::string_view key, std::string_view value);

bool Has(std::string_view key);
void Delete(std::string_view key);
void DeleteAll();

/// Writes what changed. Changes live in memory until then.
bool Flush();

/// Forgets what is in memory; the next use reads the file anew.
void Reload();

}

}
