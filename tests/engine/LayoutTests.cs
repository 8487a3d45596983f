namespace Whale.Tests.Engine;

/// <summary>Tests the positions and sizes of UI elements.</summary>
public class LayoutTests
{
    /// <summary>The screen of these tests has 2400 x 1080 points, and the panel is a little smaller.</summary>
    static readonly Vector2 PanelSize = new(2200, 980);

    [Fact]
    public void A_box_keeps_its_distance_from_the_corner_of_its_parent()
    {
        var corner = new Box { Anchor = new(1, 1), Pivot = new(1, 1), Offset = new(-10, -20) };
        ShowOnPanel(corner);
        var topRightOfPanel = PanelSize / 2;
        Assert.Equal(topRightOfPanel + new Vector2(-10, -20), corner.Node.Position2D);
    }

    [Fact]
    public void A_box_can_be_as_wide_as_its_parent()
    {
        var wide = new Box { AnchorMin = new(0, 0.5f), AnchorMax = new(1, 0.5f), SizeDelta = new(0, 50) };
        ShowOnPanel(wide);
        Assert.Equal(new Vector2(PanelSize.X, 50), wide.Size);
    }

    [Fact]
    public void Moving_the_node_of_a_box_changes_its_offset()
    {
        var moved = new Box { Anchor = new(0, 0) };
        ShowOnPanel(moved);
        var bottomLeftOfPanel = -PanelSize / 2;
        moved.Node.LocalPosition2D = bottomLeftOfPanel + new Vector2(100, 90);
        Assert.Equal(new Vector2(100, 90), moved.Offset);
    }

    /// <summary>Shows a box on a panel that is 200 points narrower and 100 points less tall than the screen.</summary>
    static void ShowOnPanel(Box box) => Play.Scene(scene =>
    {
        // The panel is created before its canvas, to check that the layout is updated.
        var panel = scene.AddChild("Panel");
        panel.Add(new Box { AnchorMin = new(0, 0), AnchorMax = new(1, 1), SizeDelta = new(-200, -100) });
        panel.AddChild("Box").Add(box);
        var canvas = scene.AddChild("Canvas").Add<Canvas>();
        panel.SetParent(canvas.Node, keepPosition: false);
    });

    [Fact]
    public void A_layout_updates_when_its_items_change()
    {
        Layout column = null!;
        var play = Play.Scene(scene =>
        {
            column = scene.AddChild("Column").Add(new Layout { Columns = 1, Gap = new(10), Padding = new(5) });
        });
        var a = AddItem("a");
        var b = AddItem("b");
        var c = AddItem("c");
        // Each item is 100 points wide and tall. There are two gaps of 10 points, and a padding of 5 points on each side.
        Assert.Equal("a 110, b 0, c -110", ItemPositions());
        Assert.Equal(new Vector2(5 + 100 + 5, 5 + 100 + 10 + 100 + 10 + 100 + 5), column.Node.Get<Box>()!.Size);

        a.Node.Destroy();
        AddItem("d").Node.SiblingIndex = 0;
        Assert.Equal("d 110, b 0, c -110", ItemPositions());

        b.Node.Hide();
        c.Size = new(100, 200);
        // The items and the gap are 100 + 10 + 200 points tall, so they reach from 155 to -155.
        Assert.Equal("d 105, c -55", ItemPositions());

        Box AddItem(string name) => column.Node.AddChild(name).Add<Box>();

        // Returns the name and the y position of each visible item.
        string ItemPositions()
        {
            play.Frames(1);
            var items = column.Node.Children.Where(node => node.IsActiveInTree);
            return string.Join(", ", items.Select(item => $"{item} {item.LocalPosition.Y}"));
        }
    }

    [Fact]
    public void A_grids_columns_and_rows_fit_their_largest_items()
    {
        Vector2[] itemSizes = [new(50, 50), new(100, 80), new(70, 30)];
        Layout grid = null!;
        Play.Scene(scene =>
        {
            grid = scene.AddChild("Grid").Add(new Layout { Columns = 2, Gap = new(10, 20), Align = new(0, 1) });
            foreach (var size in itemSizes) grid.Node.AddChild("Item").Add(new Box { Size = size, Pivot = new(0, 1) });
        });

        // The columns are 70 and 100 wide, and the rows 80 and 30 tall.
        Assert.Equal(new Vector2(70 + 10 + 100, 80 + 20 + 30), grid.Node.Get<Box>()!.Size);
        // The grid's own top left corner is at (-90, 65).
        var topLeftCorners = grid.Node.Children.Select(item => item.LocalPosition2D);
        Assert.Equal([new(-90, 65), new(-90 + 70 + 10, 65), new(-90, 65 - 80 - 20)], topLeftCorners);
    }
}
