#pragma once
#include "Engine/Render/View.h"
#include <memory>
#include <vector>

/// A landscape of some 300,000 triangles with hills, a lake, woods, houses and a road: what the renderer is
/// measured with, and judged by eye.
class Landscape {
public:
    Landscape();

    /// Moves the few things that move.
    void MoveOn(float time);

    Engine::DrawWorld World() const;
    int TriangleCount() const;
    /// From above the meadow; half of everything is in view.
    static Engine::Lens Overview();

    static float HeightAt(float x, float z);

private:
    void AddGround();
    void AddWoods();
    void AddVillage();
    void AddCars();
    void Add(const std::shared_ptr<Engine::Mesh>& mesh, const std::shared_ptr<Engine::Material>& material,
        const Engine::Matrix4& world, bool still = true);

    std::vector<std::shared_ptr<Engine::Mesh>> m_Meshes;
    std::vector<std::shared_ptr<Engine::Material>> m_Materials;
    std::vector<Engine::DrawItem> m_Items;
    std::vector<Engine::LightSource> m_Lights;
    std::size_t m_FirstCar = 0;
};
