/*
 * Shows one page of a scene at a time, lets a template pop up over it, and fills walls with sample
 * cells. Started shows the first page; after that ShowPage, Open and Close are also offered as
 * named operations. Wall works on its own: on creation it copies a template into its object and
 * hands an ease to the EaseGraph or a sprite to the Picture inside each copy. EaseGraph then runs
 * a tween that moves its time and asks for a redraw.
 */
#include "Varnley2/Sampler/Sampler.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Assets/Template.h"
#include "Engine/Core/Types.h"
#include "Engine/Device/Folders.h"
#include "Engine/Render/Content.h"
#include "Engine/UI/Label.h"
#include "Varnley2/UI/Hanging/HangingBox.h"

namespace VRN2 {

using namespace Engine;

namespace {

/// Lets what hangs on a page fall into its ropes.
void DropSigns(const Object& page) {
    // A page without a physics root is left as it is, so pages with nothing hanging need no
    // special case.
    auto* root = page.Get<MenuPhysicsRoot>();
    if (!root) return;
    root->Init();
    for (const HangingBox* sign : page.GetAllInChildren<HangingBox>()) {
        if (Object* box = sign->PhysicsBox())
            box->SetLocalPosition(Vector3(60, 2000, 0) * root->PhysicsScale());
    }
}

}

void Sampler::Describe(TypeBuilder<Sampler>& type) {
    type.Base<Component>()
        .Field("pages", &Sampler::m_Pages)
        .Field("tabs", &Sampler::m_Tabs)
        .Field("shade", &Sampler::m_Shade)
        .Field("firstPage", &Sampler::m_FirstPage)
        .Operation("ShowPage", &Sampler::ShowPage)
        .Operation("Open", &Sampler::Open)
        .Operation("Close", &Sampler::Close);
}

void Sampler::Started() {
    ShowPage(m_FirstPage);
}

// An index outside the list hides every page and leaves their tabs clickable. There may be fewer
// tabs than pages, and empty entries in either list are passed over.
void Sampler::ShowPage(int index) {
    for (std::size_t i = 0; i < m_Pages.size(); ++i) {
        const bool isShown = static_cast<int>(i) == index;
        if (m_Pages[i]) m_Pages[i]->SetActive(isShown);
        if (i < m_Tabs.size() && m_Tabs[i]) m_Tabs[i]->SetInteractable(!isShown);
        // Runs after the page is active, and again each time it is shown, so its signs fall anew.
        if (isShown && m_Pages[i]) DropSigns(*m_Pages[i]);
    }
}

// The template is looked up before Close, so an unknown name leaves what is open untouched. Close
// also hides the shade, which is why the shade is switched on after it.
void Sampler::Open(const std::string& name) {
    const Template* found = Template::Find(name);
    if (!found || !m_Shade) return;
    Close();
    m_Shade->SetActive(true);
    Object* copy = found->Copy(m_Shade.Get());
    m_Open = copy;
    // A click on whichever button the copy contains closes it, so a sample needs no close button
    // of its own.
    for (Button* button : copy->GetAllInChildren<Button>())
        button->clicked.Add(this, &Sampler::Close);
    copy->SetLocalScale(Vector3(0.6f));
    Tween::Scale(*copy, Vector3(1), 0.35f).SetEase(Ease::OutBack);
}

void Sampler::Close() {
    if (m_Open) m_Open->Destroy();
    if (m_Shade) m_Shade->SetActive(false);
}

void EaseGraph::Describe(TypeBuilder<EaseGraph>& type) {
    type.Base<Graphic>().Field("ease", &EaseGraph::m_Ease).Field("ball", &EaseGraph::m_Ball);
}

void EaseGraph::Enabled() {
    Graphic::Enabled();
    // Being enabled again would otherwise leave two tweens writing m_Time.
    Tween::CancelAllOf(*this);
    Tween::Value(0, 1, 1.6f,
        [this](float time) {
            m_Time = time;
            Redraw();
        })
        .SetOwner(this)
        .SetLoops(-1);
}

void EaseGraph::Draw(const UIPainter& painter) {
    const Rect area = GetRect().LocalRect();
    // Eased 0 lies at 24 percent of the height and 1 at 76 percent; an overshoot to 1.1 comes to
    // 0.24 + 0.572, about 81 percent, still inside.
    const auto at = [&](float time) {
        // Some go beyond their ends, so the way takes only the middle of the height.
        return Vector2(
            area.x + area.width * time, area.y + area.height * (0.24f + 0.52f * Eased(m_Ease, time)));
    };
    constexpr int steps = 64;
    constexpr float thickness = 9;
    const Pixel color = painter.Tint(ShownColor());
    for (int i = 0; i < steps; ++i) {
        const Vector2 from = at(static_cast<float>(i) / steps), to = at(static_cast<float>(i + 1) / steps);
        const Vector2 along = glm::normalize(to - from), side = Vector2(-along.y, along.x) * (thickness / 2);
        // Pieces reach 2 units past both ends, so neighbours overlap and no gap opens where the
        // curve bends.
        const Vector2 a = from - along * 2.0f, b = to + along * 2.0f;
        painter.list.AddQuad(
            {painter.Map(a - side), painter.Map(a + side), painter.Map(b + side), painter.Map(b - side)},
            color);
    }
    if (!m_Ball) return;
    constexpr float size = 52;
    // The ball arrives when m_Time is about 0.77, after 1.23 of the 1.6 seconds.
    const Vector2 ball = at(std::min(m_Time * 1.3f, 1.0f)); // rests at the end for a moment
    painter.AddRect(
        {ball.x - size / 2, ball.y - size / 2, size, size}, painter.Tint({}), m_Ball->texture, m_Ball->Uv());
}

void Wall::Describe(TypeBuilder<Wall>& type) {
    type.Base<Component>()
        .Field("template", &Wall::m_Template)
        .Field("showsEases", &Wall::m_ShowsEases)
        .Field("folders", &Wall::m_Folders);
}

void Wall::Created() {
    if (m_ShowsEases) AddEases();
    for (const std::string& folder : m_Folders)
        AddPictures(folder);
}

// The template must exist and have an EaseGraph and a Label among its children.
void Wall::AddEases() const {
    const Template* cell = Template::Find(m_Template);
    for (const auto& entry : EnumOf<Ease>().Entries()) {
        Object* copy = cell->Copy(&GetObject());
        copy->GetInChildren<EaseGraph>()->SetEase(static_cast<Ease>(entry.value));
        copy->GetInChildren<Label>()->SetText(std::string(entry.name));
    }
}

void Wall::AddPictures(const std::string& folder) const {
    const Template* cell = Template::Find(m_Template);
    for (const auto& file : ListFiles(Folders::Content() / folder, ".png")) {
        Object* copy = cell->Copy(&GetObject());
        // Sprites are loaded by their path relative to the content folder, while the listing
        // starts from the full folder path.
        copy->GetInChildren<Picture>()->SetSprite(
            Content::LoadSprite(std::filesystem::relative(file, Folders::Content()).string()));
    }
}

}
