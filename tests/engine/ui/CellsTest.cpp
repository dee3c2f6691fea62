/*
 * Binds a list of cells to described windows and checks two things: rows outside the view have no
 * cell until they are scrolled to, and the content check finds a wrong cell description without
 * any rows.
 */
#include "engine/ui/Check.h"
#include "engine/ui/UiFixture.h"

namespace {

struct NameCell : ui::View {
    Ref<ui::Text> text_name;
    const FieldList& Fields() const;
};
// The name of the field must be that of the element in the description, as binding goes by it.
FIELDS(NameCell, text_name)

struct NameList {
    ui::Cells<NameCell> names;
    const FieldList& Fields() const;
};
FIELDS(NameList, names)

} // namespace

TEST_F(UiTest, CellsShowRowsThatTheListKeeps) {
    kit.Define("Test/Name", "this w100 h50\ntext_name text fill");
    NameList window;
    ui::Bind(Open("this w100 h100\nnames list fill item=Test/Name"), window);
    window.names->SetVirtual();
    window.names.Fill(std::vector<std::string>{"a", "b", "c", "d", "e", "f"},
                      [](const NameCell& cell, const std::string& name) { cell.text_name->SetText(name); });
    // The window is 100 high and a row 50, so row 5 is out of sight.
    EXPECT_FALSE(window.names.At(5));
    window.names->ScrollToCell(5);
    EXPECT_EQ(window.names.At(5).value().text_name->GetText(), "f");
    EXPECT_TRUE(problems.empty());
}

TEST_F(UiTest, TheContentCheckSeesTheChildrenOfCellsInAnEmptyList) {
    // The element is called text_other, but NameCell wants text_name.
    kit.Define("Test/Nameless", "this w100 h50\ntext_other text fill");
    kit.Define("Test/Names", "this w100 h100\nnames list fill item=Test/Nameless");
    ui::RegisterBound<NameList>("Test/Names");
    const std::vector<std::string> faults = ui::CheckComponent("Test/Names");
    ASSERT_EQ(faults.size(), 1u);
    EXPECT_NE(faults[0].find("text_name"), std::string::npos) << faults[0];
}
