using SkiaSharp;
using Whale.Media.ColouringBook;

namespace Whale.Tests.Media;

public sealed class ColouringBookTests : IDisposable
{
    // Indices of the tools.
    const int Bucket = 0;
    const int Pencil = 1;
    const int Crayon = 2;
    const int Marker = 3;
    const int Brush = 4;
    const int Stamp = 5;
    const int Garland = 6;

    // Indices of the colours. The first one is selected at the start.
    const int OrangeButton = 1;
    const int RainbowButton = 14;

    static readonly Color Red = Color.Hex("#F8312F");
    static readonly Color Orange = Color.Hex("#FF822D");

    /// <summary>The first page of the book.</summary>
    const string WhalePage = "spouting-whale";

    // Points on the first page, in different parts of the picture.
    static readonly Vector2 Belly = new(-1.5f, -2);
    static readonly Vector2 Back = new(-0.5f, 0.8f);
    static readonly Vector2 Sky = new(-5, 0);

    readonly TestBook book = new();

    public void Dispose() => book.Dispose();

    // ---- Tools ----

    [Fact]
    public void The_bucket_fills_one_area_and_covers_the_lines_in_it()
    {
        book.Take(Pencil).Draw(Sky, Belly);
        book.Take(Bucket).Choose(OrangeButton).Tap(Belly);
        book.Play.Wait(1);
        book.MovePointerAway();

        Assert.Equal(Orange, book.ColorAt(Belly));
        Assert.Equal(Orange, book.ColorAt(-2, -0.6f)); // near the edge of the belly
        Assert.Equal(Color.White, book.ColorAt(Back));
        Assert.Equal(Red, book.ColorAt(Sky));
    }

    [Fact]
    public void Filling_an_area_twice_in_a_row_with_the_same_colour_leaves_one_mark()
    {
        book.Take(Bucket).Tap(Belly).Tap(Belly);
        Assert.Equal(1, book.Page.Count);
        book.Tap(Back).Tap(Belly);
        Assert.Equal(3, book.Page.Count);
    }

    [Fact]
    public void On_every_page_each_area_is_filled_without_its_neighbours()
    {
        Assert.All(ShapesManager.shapes, shape => Assert.All(shape.Parts, part =>
        {
            var wrongPixels = CountWrongPixels(shape, part);
            Assert.True(wrongPixels < 20, $"{wrongPixels} pixels of {shape.Name} are wrong.");
        }));
    }

    /// <summary>Fills a part, and returns how many pixels are filled outside the part or missing inside it.</summary>
    static int CountWrongPixels(Shape shape, ShapePart part)
    {
        const float pixelSize = 0.1f; // in page units
        using var page = new SKBitmap((int)(Shape.Size.X / pixelSize), (int)(Shape.Size.Y / pixelSize));
        using var canvas = new SKCanvas(page);
        canvas.Scale(1 / pixelSize);
        canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2);
        part.Paint(canvas, [SKColors.Red]);

        var wrongPixels = 0;
        for (var x = 0; x < page.Width; x++)
        {
            for (var y = 0; y < page.Height; y++)
            {
                var canvasPoint = new Vector2(x + 0.5f, y + 0.5f) * pixelSize - Shape.Size / 2;
                var isInside = shape.PartAt(canvasPoint with { Y = -canvasPoint.Y }) == part;
                var alpha = page.GetPixel(x, y).Alpha;
                // Pixels at the edge of the part are half transparent, and count as right.
                var isWrong = isInside ? alpha == 0 : alpha == 255;
                if (isWrong) wrongPixels++;
            }
        }
        return wrongPixels;
    }

    [Fact]
    public void The_rainbow_fills_an_area_with_all_its_colours()
    {
        book.Take(Bucket).Choose(RainbowButton).Tap(Belly);
        book.Play.Wait(1);
        book.MovePointerAway();

        var screenshot = book.Play.Screenshot();
        // From the left to the right edge of the page.
        var left = (int)book.ToScreen(-5.9f, Belly.Y).X;
        var right = (int)book.ToScreen(5.9f, Belly.Y).X;
        var row = (int)(Screen.Size.Y - book.ToScreen(Belly).Y);
        var colors = Enumerable.Range(left, right - left).Select(x => screenshot[x, row]).Where(color => color != Color.White);
        var hues = colors.Select(color => (HasRed: color.R > 0.6f, HasGreen: color.G > 0.6f, HasBlue: color.B > 0.6f));
        Assert.True(hues.Distinct().Count() > 3);
    }

    [Fact]
    public void A_tap_draws_a_dot_except_with_the_marker()
    {
        book.Take(Marker).Tap(0, 0);
        Assert.Equal(0, book.Page.Count);
        Assert.False(book.Page.CanUnDo);

        book.Take(Pencil).Tap(Belly);
        book.MovePointerAway();
        Assert.Equal(Red, book.ColorAt(Belly));
    }

    // ---- Strokes and fingers ----

    [Fact]
    public void A_quick_stroke_reaches_the_point_where_the_pencil_is_lifted()
    {
        book.Take(Pencil).Play.Down(book.ToScreen(Sky));
        // The pointer moves and is released within the same frame.
        book.Play.World.Input.MovePointer(book.ToScreen(Belly));
        book.Play.Up().Wait(0.2f);
        book.MovePointerAway();
        Assert.Equal(Red, book.ColorAt(Belly));
    }

    [Fact]
    public void A_stroke_always_ends_at_the_pointer()
    {
        book.Take(Pencil).Play.Down(book.ToScreen(0, 0));
        var line = book.Play.Get<Whale.Media.ColouringBook.Line>().lineRenderer;
        for (var i = 0; i < 2000; i++)
        {
            // A spiral around the centre of the page.
            var point = Angles.Direction(i * 7) * (1 + i / 1000f);
            book.Play.MoveTo(book.ToScreen(point));
            Assert.True(Vector2.Distance(point, line.Points[^1]) < 0.001f);
        }
        var gaps = line.Points.Zip(line.Points.Skip(1), Vector2.Distance);
        Assert.All(gaps, gap => Assert.True(gap < 0.2f));
    }

    [Fact]
    public void Two_fingers_zoom_within_limits_and_leave_no_mark()
    {
        const float normalScale = 94; // screen points per page unit
        var zoom = book.Play.Get<CameraZoom>();
        foreach (var tool in new[] { Bucket, Pencil, Stamp })
        {
            book.Take(tool).Play.Touch(1, book.ToScreen(-1, 0)).Touch(2, book.ToScreen(1, 0));
            Assert.False(zoom.IsEnlarged);

            // The fingers move apart by two page units. That makes the page about 1.6 times as large.
            book.Play.Touch(2, book.ToScreen(3, 0)).Wait(3);
            var scale = book.Page.Node.Parent!.UniformScale;
            Assert.InRange(scale, normalScale * 1.5f, normalScale * 1.7f);

            // Moving the first finger back and forth must not draw either.
            var cornerOfScreen = Vector2.Zero;
            var centerOfPage = book.ToScreen(0, 0);
            for (var i = 0; i < 10; i++) book.Play.Touch(1, cornerOfScreen).Touch(1, centerOfPage);
            book.Play.Lift(2).Lift(1);
            zoom.ResetZoom();
            book.Play.Wait(3);
            Assert.Equal(0, book.Page.Count);
        }
    }

    [Fact]
    public void A_second_finger_ends_the_current_stroke()
    {
        book.Take(Pencil).Play.Touch(1, book.ToScreen(-3, 3)).Touch(1, book.ToScreen(0, 3));
        book.Play.Touch(2, Vector2.One); // in a corner of the screen, beside the page
        book.Play.Touch(1, book.ToScreen(3, 3));
        book.Play.Lift(2);
        book.Play.Touch(1, book.ToScreen(4, 3)).Lift(1);
        book.MovePointerAway();

        Assert.Equal(1, book.Page.Count);
        Assert.Equal(Red, book.ColorAt(-1, 3));
        Assert.Equal(Color.White, book.ColorAt(2, 3));
    }

    [Fact]
    public void The_page_zooms_around_the_pointer_and_stays_in_its_frame()
    {
        const float maxMagnification = 2.5f;
        var point = new Vector2(3, 2);
        var pointer = book.ToScreen(point);
        var centerX = book.ToScreen(0, 0).X;
        var normalScale = Scale();

        book.Play.MoveTo(pointer).World.Input.TurnWheel(20);
        book.Play.Wait(2);
        Assert.True(Vector2.Distance(pointer, book.ToScreen(point)) < 1);
        Assert.Equal(maxMagnification * normalScale, Scale(), tolerance: 1f);

        // Dragged with the right mouse button, the page follows the pointer to the left.
        book.Play.World.Input.Press(Key.RightMouseButton);
        const int draggedDistance = 195;
        for (var distance = 0; distance <= draggedDistance; distance += 5) book.Play.MoveTo(pointer - new Vector2(distance, 0));
        Assert.Equal(pointer.X - draggedDistance, book.ToScreen(point).X, tolerance: 1f);

        // Now the pointer moves to the left across the whole screen, but the page stops when its right edge is visible.
        for (var i = 0; i < 40; i++) book.Play.MoveTo(new Vector2(1500 - i * 25, 500));
        book.Play.World.Input.Release(Key.RightMouseButton);
        book.Play.Wait(1);
        var rightEdge = Shape.Size.X / 2;
        Assert.Equal(centerX + rightEdge * normalScale, book.ToScreen(rightEdge, 0).X, tolerance: 1f);

        book.Play.Tap("Whole page").Wait(3);
        Assert.Equal(normalScale, Scale(), tolerance: 1f);
        Assert.Equal(0, book.Page.Count);

        float Scale() => book.ToScreen(1, 0).X - book.ToScreen(0, 0).X;
    }

    // ---- Undo, redo and erasing ----

    [Fact]
    public void An_undone_mark_can_be_redone_until_another_one_is_made()
    {
        book.Take(Bucket).Tap(Belly);
        book.Choose(OrangeButton).Tap(Belly);
        book.Play.Wait(1);
        book.Undo();
        book.MovePointerAway();
        Assert.Equal(Red, book.ColorAt(Belly));
        book.Redo();
        book.MovePointerAway();
        Assert.Equal(Orange, book.ColorAt(Belly));

        book.Undo(times: 2);
        Assert.Equal(0, book.Page.Count);
        Assert.False(book.Game.undoButton.IsUsable);
        book.Take(Stamp).Tap(0, 0);
        book.Play.Frames(1);
        book.Redo();
        Assert.Equal(1, book.Page.Count);
        Assert.False(book.Game.redoButton.IsUsable);
    }

    /// <summary>A page would be slow if each redone mark stayed separate.</summary>
    [Fact]
    public void Redone_marks_are_merged_into_one_picture()
    {
        const int maxSeparateMarks = 12;
        book.Take(Stamp).Tap(Vector2.Zero, times: 30);
        book.Undo(times: 30);
        book.Redo(times: 30);
        Assert.Equal(30, book.Page.Count);
        var separateMarks = book.Page.Node.Children.Count;
        Assert.InRange(separateMarks, 1, maxSeparateMarks);
    }

    [Fact]
    public void Clearing_a_page_can_be_undone()
    {
        book.Take(Bucket).Tap(Belly);
        book.Play.Wait(1);
        book.Game.CleanCurrentShapeScreen();
        book.Play.Wait(0.5f);
        book.MovePointerAway();
        Assert.Equal(Color.White, book.ColorAt(Belly));
        book.RestartApp("Game");
        Assert.Equal(Color.White, book.ColorAt(Belly));

        book.Undo();
        book.MovePointerAway();
        Assert.Equal(Red, book.ColorAt(Belly));
    }

    /// <summary>Checks that cleared strokes and stamps are eventually deleted, so that the page opens quickly.</summary>
    [Fact]
    public void Marks_cleared_long_ago_are_deleted()
    {
        const int marksUntilDeletion = 20;
        book.Take(Bucket).Tap(Belly);
        book.Play.Wait(1);
        book.Game.CleanCurrentShapeScreen();
        book.Take(Stamp).Tap(new Vector2(4, 3), times: marksUntilDeletion);
        book.RestartApp("Game");
        Assert.Equal(marksUntilDeletion, book.Page.Count);

        // The deleted marks don't come back when the child undoes all others.
        book.Undo(times: marksUntilDeletion);
        book.RestartApp("Game");
        Assert.Equal(0, book.Page.Count);
        Assert.Equal(Color.White, book.ColorAt(Belly));
    }

    [Fact]
    public void Undoing_many_marks_restores_the_earlier_picture()
    {
        const int remainingMarks = 333;
        var shape = ShapesManager.shapes[0];
        Mark[] marks = [.. Enumerable.Range(0, 600).Select(ScatteredLine)];
        var expectedPicture = new MergedMarks();
        expectedPicture.Add(marks[..remainingMarks], shape);

        var picture = new MergedMarks();
        foreach (var mark in marks) picture.Add([mark], shape);
        // This restores a snapshot that shows at most 333 marks. It must be a recent one, so that few marks have to be drawn again.
        var marksInSnapshot = picture.RestoreSnapshot(maxCount: remainingMarks);
        Assert.InRange(marksInSnapshot, 200, remainingMarks);
        picture.Add(marks[marksInSnapshot..remainingMarks], shape);
        Assert.True(expectedPicture.Art.CurrentPixels.Span.SequenceEqual(picture.Art.CurrentPixels.Span));

        // The factors give each line another colour and another place.
        static DrawnLine ScatteredLine(int i)
        {
            var color = $"#{i * 7919 % 0xFFFFFF:X6}";
            return new(0.1f, IsRound: true, [color], Points: [i % 11 - 5, i % 7 - 3, i % 5 - 2, i % 3], Drips: []);
        }
    }

    /// <summary>The app merges old strokes and stamps into one picture. The merge must not be visible.</summary>
    [Fact]
    public void A_page_looks_the_same_after_marks_were_merged_or_undone()
    {
        const int firstMarks = 6;
        const int furtherStamps = 40;
        var corner = new Vector2(5, -3.5f); // outside the area that is compared
        book.Take(Bucket).Tap(Belly);
        book.Choose(RainbowButton).Take(Marker).Draw(Sky, Back);
        book.Take(Brush).Choose(OrangeButton).Draw(Back, Belly);
        book.Take(Crayon).Draw(Belly, Sky, new(-3, 4));
        book.Take(Garland).Draw(new(-4, -3), new(0, 2), new(4, 2));
        book.Take(Stamp).Tap(4, 3);
        book.Play.Wait(4);
        book.MovePointerAway();
        var before = book.Play.Screenshot();

        book.Tap(corner, furtherStamps);
        Assert.Equal(firstMarks + furtherStamps, book.Page.Count);
        book.Undo(furtherStamps);
        Assert.Equal(firstMarks, book.Page.Count);
        AssertUnchanged();

        book.Tap(corner, furtherStamps);
        AssertUnchanged();
        book.RestartApp("Game");
        AssertUnchanged();

        void AssertUnchanged()
        {
            book.Play.Wait(1);
            book.MovePointerAway();
            var changedPixels = CountChangedPixels(before, book.Play.Screenshot());
            // A few pixels at the edges of the marks may differ, because the merged picture is scaled to the screen.
            Assert.True(changedPixels < 1500, $"{changedPixels} pixels changed.");
        }
    }

    /// <summary>Compares the page in two screenshots, without the strip at its bottom.</summary>
    int CountChangedPixels(Screenshot before, Screenshot after)
    {
        var topLeft = book.ToScreen(-5.9f, 4.4f);
        var bottomRight = book.ToScreen(4.9f, -2.5f);
        var changedPixels = 0;
        for (var y = (int)(Screen.Size.Y - topLeft.Y); y < Screen.Size.Y - bottomRight.Y; y++)
        {
            for (var x = (int)topLeft.X; x < bottomRight.X; x++)
            {
                var redChange = MathF.Abs(before[x, y].R - after[x, y].R);
                var greenChange = MathF.Abs(before[x, y].G - after[x, y].G);
                var blueChange = MathF.Abs(before[x, y].B - after[x, y].B);
                if (redChange + greenChange + blueChange > 0.3f) changedPixels++;
            }
        }
        return changedPixels;
    }

    // ---- Turning pages ----

    /// <summary>Opening the page takes a while. A child who turns it meanwhile shouldn't wait until all its lines are drawn.</summary>
    [Fact]
    public async Task A_child_can_turn_a_colourful_page_while_it_is_still_opening()
    {
        const int lines = 300;
        const int latestLines = 12; // These are drawn separately, because the child may undo them.
        SaveLongLines(lines);
        book.Play.World.Load("Game");
        book.Play.Frames(2);
        Assert.False(book.Page.IsOpen);

        var drawingLines = book.Page.MergingOlderMarks;
        book.Game.NextShape();
        var drawnLines = await drawingLines;
        Assert.True(drawnLines < lines - latestLines, "The page turned only after all lines were drawn.");
    }

    /// <summary>Saves long lines on the first page.</summary>
    void SaveLongLines(int count)
    {
        var file = new DrawingFile(book.Play.World, book.Page.Shape);
        var wavePoints = Enumerable.Range(0, 200).SelectMany(i => new[] { i / 20f - 5, MathF.Sin(i / 10f) * 4 });
        var wave = new DrawnLine(0.5f, IsRound: true, ["#2F7CF0"], [.. wavePoints], Drips: [], Texture: "brush");
        for (var i = 0; i < count; i++) file.Add(wave);
    }

    [Fact]
    public void Tapping_a_picture_in_the_album_opens_it()
    {
        book.RestartApp("Album");
        book.Play.Tap("开始").Wait(1);
        // Swipes to the second page of the album.
        book.Play.Down(new Vector2(1500, 500)).MoveTo(new(1400, 500)).MoveTo(new(1300, 500)).Up().Wait(1);
        book.Play.Tap("Shape-11").Frames(3);
        Assert.Equal("Game", book.Play.World.SceneName);
        Assert.Equal("house-with-garden", book.Page.Shape.Name);

        book.Play.Tap(Key.Escape).Frames(3);
        Assert.Equal("Album", book.Play.World.SceneName);
        Assert.Equal(1, book.Play.Get<ScrollSlider>().currentGroupIndex);
        Assert.True(book.Play.Get("Shape-11").Get<ButtonLook>()!.IsChosen);
    }

    // ---- Saved drawings ----

    [Fact]
    public void A_drawing_is_saved_and_can_still_be_undone_the_next_day()
    {
        book.Take(Bucket).Tap(Belly);
        book.Take(Brush).Draw(Sky, Back, Belly);
        book.Take(Stamp).Tap(3, 3).Tap(4, 3);
        book.Undo();
        TurnPage();
        Assert.Equal(0, book.Page.Count);
        book.Take(Stamp).Tap(0, 0);

        book.RestartApp("Game");
        Assert.Equal(3, book.Page.Count);
        Assert.True(book.Page.CanUnDo);
        TurnPage();
        Assert.Equal(1, book.Page.Count);

        void TurnPage() => book.Play.Tap(Key.Right).Frames(2);
    }

    [Fact]
    public void The_blank_page_comes_before_the_first_one_and_can_be_filled()
    {
        book.Play.Tap(Key.Left);
        Assert.Equal("32/32", book.Game.shapeOrder.Text);
        Assert.Equal("FreeArea", book.Page.Shape.Name);
        book.Take(Bucket).Tap(0, 0);
        Assert.Equal(1, book.Page.Count);
    }

    /// <summary>If the child's daily time runs out, the scene ends even while the child is drawing a line.</summary>
    [Fact]
    public void An_unfinished_stroke_is_saved_when_the_scene_ends()
    {
        book.Play.Down(book.ToScreen(0, 0)).MoveTo(book.ToScreen(2, 0));
        book.Play.World.Load("Album");
        book.Play.Frames(3);
        book.RestartApp("Game");
        Assert.Equal(1, book.Page.Count);
    }

    [Fact]
    public void Each_child_has_their_own_book_and_the_first_gets_the_earlier_drawings()
    {
        const int firstChild = 7;
        const int secondChild = 8;
        book.Take(Stamp).Tap(0, 0);
        book.RestartApp("Game", firstChild);
        Assert.Equal(1, book.Page.Count);
        book.Take(Stamp).Tap(1, 1);

        book.RestartApp("Game", secondChild);
        Assert.Equal(0, book.Page.Count);
        book.Take(Bucket).Tap(0, 0).Tap(Sky).Tap(0, 0);
        book.RestartApp("Game", firstChild);
        Assert.Equal(2, book.Page.Count);
        book.RestartApp("Game", secondChild);
        Assert.Equal(3, book.Page.Count);
    }

    [Fact]
    public void A_truncated_file_loses_only_its_last_mark()
    {
        book.Take(Stamp).Tap(0, 0).Tap(1, 1).Tap(2, 2);
        Truncate(book.FileOf(WhalePage));

        book.RestartApp("Game");
        Assert.Equal(2, book.Page.Count);
        book.Take(Stamp).Tap(3, 3);
        book.RestartApp("Game");
        Assert.Equal(3, book.Page.Count);
    }

    /// <summary>The album may still draw its thumbnails while the child is drawing on a page.</summary>
    [Fact]
    public void A_thumbnail_doesnt_change_a_file_that_is_being_written()
    {
        book.Take(Stamp).Tap(0, 0).Tap(1, 1);
        var file = book.FileOf(WhalePage);
        Truncate(file);
        var unfinishedText = File.ReadAllText(file);
        Thumbnail.Of(book.Play.World, book.Page.Shape).ToPng(100);
        Assert.Equal(unfinishedText, File.ReadAllText(file));
    }

    /// <summary>Removes the end of a drawing's last mark, as if the app had crashed while it saved the drawing.</summary>
    static void Truncate(string file) => File.WriteAllText(file, File.ReadAllText(file)[..^20]);

    [Fact]
    public void Drawings_are_saved_as_soon_as_the_folder_is_writable_again()
    {
        // A file with the folder's name prevents the app from creating the folder.
        var folder = Path.GetDirectoryName(book.FileOf(WhalePage))!;
        File.WriteAllText(folder, "");
        book.Take(Stamp).Tap(0, 0).Tap(1, 1);
        book.Game.NextShape();
        book.Tap(2, 2);
        book.Play.World.Load("Elsewhere");
        book.Play.Frames(2).World.Load("Game");
        book.Play.Frames(2);
        Assert.Equal(1, book.Page.Count); // The second page is still open.

        File.Delete(folder);
        book.Play.World.Load("Elsewhere");
        book.Play.Wait(6); // The app tries to save the drawings every five seconds.
        book.RestartApp("Game");
        Assert.Equal(2, book.Page.Count); // the first page
        book.Game.NextShape();
        Assert.Equal(1, book.Page.Count); // the second page
    }

    [Fact]
    public void A_drawing_locked_by_another_program_isnt_overwritten()
    {
        book.Take(Stamp).Tap(0, 0).Tap(1, 1);
        book.Play.World.Load("Game");
        // Locks the drawing's file for two frames, as a virus scanner might.
        using (File.Open(book.FileOf(WhalePage), FileMode.Open, FileAccess.ReadWrite, FileShare.None)) book.Play.Frames(2);
        Assert.Equal(0, book.Page.Count);
        book.Take(Stamp).Tap(2, 2);
        book.RestartApp("Game");
        Assert.Equal(3, book.Page.Count);
    }
}
