namespace Whale.Tests.Engine;

/// <summary>Tests the positions and sizes of UI elements.</summary>
public class LayoutTests
{
    [Fact]
    public void Boxes_follow_their_parent_and_their_canvas()
    {
        Box corner = null!, wide = null!, moved = null!;
        var play = Play.Scene(scene =>
        {
            // Creates the boxes before the canvas, to check that the layout is updated.
            var panel = scene.AddChild("Panel").Add(new Box { AnchorMin = new(0, 0), AnchorMax = new(1, 1), SizeDelta = new(-200, -100) });
            corner = panel.Node.AddChild("Corner").Add(new Box { Anchor = new(1, 1), Pivot = new(1, 1), Offset = new(-10, -20) });
            wide = panel.Node.AddChild("Wide").Add(new Box { AnchorMin = new(0, 0.5f), AnchorMax = new(1, 0.5f), SizeDelta = new(0, 50) });
            moved = panel.Node.AddChild("Moved").Add(new Box { Anchor = new(0, 0) });
            panel.Node.SetParent(scene.AddChild("Canvas").Add<Canvas>().Node, keepPosition: false);
        });
        Assert.Equal(new Vector2(1100 - 10, 490 - 20), corner.Node.Position2D);
        Assert.Equal(new Vector2(2200, 50), wide.Size);

        moved.Node.LocalPosition2D = new(-1000, -400);
        Assert.Equal(new Vector2(100, 90), moved.Offset);
    }

    [Fact]
    public void A_layout_updates_when_its_items_change()
    {
        var column = default(Layout)!;
        var play = Play.Scene(scene => column = scene.AddChild("Column").Add(new Layout { Columns = 1, Gap = new(10), Padding = new(5) }));
        var (a, b, c) = (Item("a"), Item("b"), Item("c"));
        Assert.Equal("a 110, b 0, c -110", Places());
        Assert.Equal(new Vector2(110, 330), column.Node.Get<Box>()!.Size);

        a.Node.Destroy();
        Item("d").Node.SiblingIndex = 0;
        Assert.Equal("d 110, b 0, c -110", Places());

        b.Node.Hide();
        c.Size = new(100, 200);
        Assert.Equal("d 105, c -55", Places());

        Box Item(string name) => column.Node.AddChild(name).Add<Box>();
        string Places()
        {
            play.Frames(1);
            return string.Join(", ", column.Node.Children.Where(node => node.IsActiveInTree).Select(node => $"{node} {node.LocalPosition.Y}"));
        }
    }

    [Fact]
    public void A_grids_columns_and_rows_fit_their_largest_items()
    {
        var grid = default(Layout)!;
        Play.Scene(scene =>
        {
            grid = scene.AddChild("Grid").Add(new Layout { Columns = 2, Gap = new(10, 20), Align = new(0, 1) });
            foreach (var (width, height) in new[] { (50, 50), (100, 80), (70, 30) })
                grid.Node.AddChild("Item").Add(new Box { Size = new(width, height), Pivot = new(0, 1) });
        });
        Assert.Equal(new Vector2(180, 130), grid.Node.Get<Box>()!.Size);
        Assert.Equal([new(-90, 65), new(-10, 65), new(-90, -35)], grid.Node.Children.Select(item => item.LocalPosition2D));
    }
}
