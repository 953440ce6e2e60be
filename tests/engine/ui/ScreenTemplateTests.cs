/*
 * Takes a screen written as a prefab template through packing, loading, layout and scrolling in
 * one pass. The content must be packed before the game is made, because the game gets the package
 * through its options. The positions and sizes expected at the end follow from the numbers in the
 * template.
 */
using System.Linq;
using Engine;
using Engine.UI;
using Xunit;

namespace Tests.engine.ui;

public sealed class ScreenTemplateTests
{
    [Fact]
    public void A_list_written_as_a_template_is_laid_out_and_scrolls()
    {
        using var content = new TemporaryContent
        {
            ["templates/Resources/Screen.prefab"] = """
                <Object name="Screen">
                  <Canvas/>
                  <Object name="List">
                    <RectTransform sizeDelta="400,200"/>
                    <Image/>
                    <ScrollView content="#List/View/Rows" viewport="#List/View" horizontal="false" movement="Clamped"
                                verticalBar="#List/Bar" verticalBarVisibility="AutoHideAndExpandViewport"/>
                    <Object name="View">
                      <RectTransform anchorMin="0,0" anchorMax="1,1" pivot="0,1" sizeDelta="0,0"/>
                      <RectMask/>
                      <Object name="Rows">
                        <RectTransform anchorMin="0,1" anchorMax="1,1" pivot="0.5,1" sizeDelta="0,0"/>
                        <ColumnLayout spacing="10" expandsWidth="true"><padding left="20" right="30" top="5" bottom="15"/></ColumnLayout>
                        <ContentFitter vertical="Preferred"/>
                        <Object name="Row 1"><Image/><LayoutElement preferredHeight="100"/></Object>
                        <Object name="Row 2"><Image/><LayoutElement preferredHeight="100"/></Object>
                        <Object name="Row 3"><Image/><LayoutElement preferredHeight="100"/></Object>
                      </Object>
                    </Object>
                    <Object name="Bar"><RectTransform sizeDelta="16,200"/><ScrollBar runs="BottomToTop"/></Object>
                  </Object>
                </Object>
                """,
        };
        content.Pack();
        using var game = new TestGame(options => options with { Package = content.Package, Width = 800, Height = 600 });
        var screen = SceneObject.Copy(Resources.Load<SceneObject>("Screen")!);
        // The layout is read only after these steps, since the template itself gives the rows no
        // positions.
        game.Step(2);
        var rows = screen.GetAllBelow<LayoutElement>().Select(row => row.RectTransform);
        // The visible bar takes 16 of the 400 units, and the padding 20 and 30, which leaves rows
        // 334 wide with their middle at 20 + 167 = 187. The first middle is 5 + 50 below the top,
        // and each further one 100 + 10 lower.
        Assert.Equal([new(187, -55), new(187, -165), new(187, -275)], rows.Select(row => row.AnchoredPosition));
        Assert.All(rows, row => Assert.Equal(new Vector2(334, 100), row.Rect.Size));

        new Finger(game).Drag("Row 1", new Vector2(400, 599));
        var view = screen.GetBelow<ScrollView>()!;
        // The content is 5 + 3 * 100 + 2 * 10 + 15 = 340 high in a view of 200, so clamped
        // movement stops at 140 however far the finger goes. The bar runs from bottom to top and
        // therefore reads 0 at the end of the list.
        Assert.Equal((140, 0), (view.Content!.AnchoredPosition.y, view.VerticalBar!.Value));
    }
}
