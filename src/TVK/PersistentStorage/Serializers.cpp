/*
 * Converts JSON text to BSON bytes and back through ordered_json, which keeps the order of
 * members; BSON needs an object outermost.
 */
#include "TVK/PersistentStorage/Serializers.h"
#include <nlohmann/json.hpp>

namespace TVK::Detail {

std::string JsonToBson(std::string_view json) {
    const std::vector<std::uint8_t> bytes =
        nlohmann::ordered_json::to_bson(nlohmann::ordered_json::parse(json));
    return {bytes.begin(), bytes.end()};
}

std::string BsonToJson(std::string_view bson) {
    return nlohmann::ordered_json::from_bson(bson).dump();
}

}
