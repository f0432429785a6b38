/*
 * Turns the lists of lists of a record into JSON texts before it is stored and back afterwards.
 * Both directions go through ClassOf to reach the fields of the derived class, and pair
 * m_ArrayData with m_ArrayFieldNames by index.
 */
#include "TVK/DataStore/MetadataMultidimensionalArrays.h"
#include "Engine/Core/Json.h"
#include "TVK/DataImport/ImportAttributes.h"

namespace TVK {

namespace {

bool IsNested(const Engine::ValueType& type) {
    // Element() is asked only once the type is known to be a list.
    return type.GetKind() == Engine::ValueType::Kind::List &&
        type.Element()->GetKind() == Engine::ValueType::Kind::List;
}

/// The class that a record really has; `object` becomes a pointer to it.
const Engine::TypeInfo& ClassOf(MetadataMultidimensionalArrays& record, void*& object) {
    const Engine::TypeInfo* type = Engine::Types::Find(typeid(record));
    if (!type) throw std::logic_error("MetadataMultidimensionalArrays: the record's class is not described");
    // Gives the start of the whole object, not of this base part, to match the type found by
    // typeid.
    object = dynamic_cast<void*>(&record);
    return *type;
}

}

void MetadataMultidimensionalArrays::Describe(Engine::TypeBuilder<MetadataMultidimensionalArrays>& type) {
    type.Namespace("TVK.DataStore").Base<Metadata>();
    type.WrittenField("m_ArrayData", &MetadataMultidimensionalArrays::m_ArrayData);
    type.WrittenField("m_ArrayFieldNames", &MetadataMultidimensionalArrays::m_ArrayFieldNames);
}

void MetadataMultidimensionalArrays::OnBeforeSerialize() {
    // Without this, storing a record twice would list each field twice.
    m_ArrayData.clear();
    m_ArrayFieldNames.clear();
    void* object;
    for (const Engine::FieldInfo& field : ClassOf(*this, object).Fields()) {
        if (!field.Find<SimpleImportAttribute>() || !IsNested(field.Type())) continue;
        Engine::JsonWriter json(Engine::SettingsJson);
        field.Type().Write(json, field.In(object));
        m_ArrayData.push_back(json.Take());
        m_ArrayFieldNames.push_back(field.Name());
    }
}

void MetadataMultidimensionalArrays::OnAfterDeserialize() {
    void* object;
    const Engine::TypeInfo& type = ClassOf(*this, object);
    // A text without a name, or a name without a text, is ignored. So is a name that no longer
    // belongs to a nested list.
    for (std::size_t i = 0; i < std::min(m_ArrayData.size(), m_ArrayFieldNames.size()); ++i) {
        const Engine::FieldInfo* field = type.FindField(m_ArrayFieldNames[i]);
        if (field && IsNested(field->Type()))
            Engine::Detail::ReadValue(field->Type(), m_ArrayData[i], field->In(object));
    }
}

}
