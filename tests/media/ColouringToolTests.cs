using Whale.Media.ColouringBook;
using static Whale.Tests.Media.TestBook;

namespace Whale.Tests.Media;

public sealed class ColouringToolTests : IDisposable
{
    readonly TestBook book = new();

    public void Dispose() => book.Dispose();

    // ---- Tools ----

    [Fact]
    public void The_bucket_fills_one_area_and_covers_the_lines_in_it()
    {
        book.Take(Pencil).Draw(Air, Belly);
        book.Take(Bucket).Choose(OrangeButton).Tap(Belly);
        book.Play.Wait(1);

        var edgeOfBelly = new Vector2(-2, -0.6f);
        Assert.Equal(Orange, book.ColorAt(Belly));
        Assert.Equal(Orange, book.ColorAt(edgeOfBelly));
        Assert.Equal(Color.White, book.ColorAt(Back));
        Assert.Equal(Red, book.ColorAt(Air)); // the part of the line outside the belly
    }

    [Fact]
    public void Filling_an_area_twice_in_a_row_with_the_same_colour_leaves_one_mark()
    {
        book.Take(Bucket).Tap(Belly).Tap(Belly);
        Assert.Equal(1, book.Page.Count);
    }

    [Fact]
    public void Filling_an_area_again_after_another_one_leaves_a_new_mark()
    {
        book.Take(Bucket).Tap(Belly).Tap(Back).Tap(Belly);
        Assert.Equal(3, book.Page.Count);
    }

    [Fact]
    public void On_every_page_each_area_is_filled_without_its_neighbours()
    {
        foreach (var shape in ShapesManager.shapes)
        {
            foreach (var part in shape.Parts)
            {
                var wrongPixels = PartPainting.CountWrongPixels(shape, part);
                Assert.True(wrongPixels < 20, $"{wrongPixels} pixels of {shape.Name} are wrong.");
            }
        }
    }

    [Fact]
    public void The_rainbow_fills_an_area_with_all_its_colours()
    {
        book.Take(Bucket).Choose(RainbowButton).Tap(Belly);
        book.Play.Wait(1);
        var paintedColors = book.ColorsAtHeight(Belly.Y).Where(color => color != Color.White);
        // Reduces the many shades to a few colours, such as red, yellow and green.
        var mainColors = paintedColors.Select(color => (color.R > 0.6f, color.G > 0.6f, color.B > 0.6f));
        Assert.True(mainColors.Distinct().Count() > 3);
    }

    [Theory]
    [InlineData(Pencil)]
    [InlineData(Marker)]
    public void A_tap_with_a_pen_draws_a_dot(int pen)
    {
        book.Take(pen).Tap(Belly);
        Assert.Equal(Red, book.ColorAt(Belly));
    }

    // ---- Strokes ----

    [Fact]
    public void A_quick_stroke_reaches_the_point_where_the_pencil_is_lifted()
    {
        book.Take(Pencil).Play.Down(book.ToScreen(Air));
        // The pointer moves and is released within the same frame.
        book.Play.World.Input.MoveMouse(book.ToScreen(Belly));
        book.Play.Up().Wait(0.2f);
        Assert.Equal(Red, book.ColorAt(Belly));
    }

    [Fact]
    public void A_long_stroke_always_ends_at_the_pointer_and_has_no_gaps()
    {
        book.Take(Pencil).Play.Down(book.ToScreen(Center));
        var line = book.Play.Get<Whale.Media.ColouringBook.Line>().lineRenderer;
        for (var i = 0; i < 2000; i++)
        {
            var pointOnSpiral = Angles.Direction(i * 7) * (1 + i / 1000f);
            book.Play.MoveTo(book.ToScreen(pointOnSpiral));
            var distanceToPointer = Vector2.Distance(pointOnSpiral, line.Points[^1]);
            Assert.True(distanceToPointer < 0.001f);
        }
        for (var i = 1; i < line.Points.Count; i++)
        {
            var gap = Vector2.Distance(line.Points[i - 1], line.Points[i]);
            Assert.True(gap < 0.2f);
        }
    }

    [Theory]
    [InlineData(true, 0.025f)]
    [InlineData(true, 0.1f)]
    [InlineData(false, 0.05f)]
    public void A_stroke_has_the_same_shape_when_its_page_is_opened_again(bool isSmooth, float minGap)
    {
        book.Game.useBezier = isSmooth;
        book.Game.offsetBetweenPoints = minGap;
        const float radius = 2; // One degree of the half circle is then 0.035 units long.
        var halfCircle = Enumerable.Range(0, 180).Select(angle => Angles.Direction(angle) * radius);
        book.Take(Pencil).Draw([.. halfCircle]);
        var drawnPoints = PointsOfStroke();

        book.RestartApp("Game");
        var savedPoints = PointsOfStroke();
        Assert.Equal(drawnPoints.Count, savedPoints.Count);
        var largestOffset = drawnPoints.Zip(savedPoints, Vector2.Distance).Max();
        Assert.True(largestOffset < 0.002f);
    }

    [Fact]
    public void A_stroke_without_smoothing_is_straight_between_the_positions_of_the_pen()
    {
        book.Game.useBezier = false;
        Vector2[] zigzag = [new(-3, 0), new(-1, 3), new(1, 0), new(3, 3)];
        book.Take(Pencil).Draw(zigzag);
        var corners = PointsOfStroke().Select(point => new Vector2(MathF.Round(point.X), MathF.Round(point.Y))).Distinct();
        Assert.Equal(zigzag, corners);
    }

    List<Vector2> PointsOfStroke() => book.Page.Node.GetInChildren<Whale.Engine.Line>()!.Points;

    [Theory]
    [InlineData(30)] // on the edge of the screen, where a tool lies, too
    [InlineData(300)] // on a tool beside the page
    [InlineData(1000)] // on the page
    public void A_resting_hand_doesnt_disturb_a_stroke(float handX)
    {
        const float y = 3; // Each of these points is at this height of the page.
        book.Take(Pencil).Play.Touch(1, new Vector2(handX, 500)).Wait(4);
        book.Play.Touch(2, book.ToScreen(new(-3, y))).Touch(2, book.ToScreen(new(3, y)));
        book.Play.Lift(2).Lift(1);
        Assert.Equal(Red, book.ColorAt(new(-1, y)));
    }

    [Fact]
    public void A_second_finger_ends_the_current_stroke()
    {
        const float y = 3; // Each of these points is at this height of the page.
        book.Take(Pencil).Play.Touch(1, book.ToScreen(new(-3, y))).Touch(1, book.ToScreen(new(0, y)));
        var besidePage = new Vector2(300, 500);
        book.Play.Touch(2, besidePage);
        book.Play.Touch(1, book.ToScreen(new(3, y)));
        book.Play.Lift(2);
        book.Play.Touch(1, book.ToScreen(new(4, y))).Lift(1);

        Assert.Equal(1, book.Page.Count);
        Assert.Equal(Red, book.ColorAt(new(-1, y)));
        Assert.Equal(Color.White, book.ColorAt(new(2, y)));
    }
}
