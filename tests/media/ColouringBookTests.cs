using System.Diagnostics;
using SkiaSharp;
using Whale.Media.ColouringBook;

namespace Whale.Tests.Media;

public sealed class ColouringBookTests : IDisposable
{
    const int Bucket = 0, Pencil = 1, Crayon = 2, Marker = 3, Brush = 4, Stamp = 5, Garland = 6;

    /// <summary>Points on the first page of the colouring book, which shows a whale.</summary>
    static readonly Vector2 Belly = new(-1.5f, -2), Back = new(-0.5f, 0.8f), Sky = new(-5, 0);

    static readonly Color Red = Color.Hex("#F8312F"), Orange = Color.Hex("#FF822D");

    readonly ColouringBook book = new();

    public void Dispose() => book.Dispose();

    [Fact]
    public void The_bucket_fills_one_area_and_covers_the_lines_in_it()
    {
        book.Take(Pencil).Draw(Sky, Belly).Take(Bucket).Choose(1).Tap(Belly.X, Belly.Y);
        book.Play.Wait(1);
        book.Play.MoveTo(default);

        Assert.Equal(Orange, book.Seen(Belly.X, Belly.Y));
        Assert.Equal(Orange, book.Seen(-2, -0.6f));
        Assert.Equal(Color.White, book.Seen(Back.X, Back.Y));
        Assert.Equal(Red, book.Seen(Sky.X, Sky.Y));

        book.Tap(Belly.X, Belly.Y);
        Assert.Equal(2, book.Page.Count);
        book.Tap(Back.X, Back.Y).Tap(Belly.X, Belly.Y);
        Assert.Equal(4, book.Page.Count);
    }

    [Fact]
    public void On_every_page_each_area_is_filled_without_its_neighbours()
    {
        const float step = 0.1f;
        Assert.All(ShapesManager.shapes, shape => Assert.All(shape.Parts, part =>
        {
            using var page = new SKBitmap((int)(Shape.Size.X / step), (int)(Shape.Size.Y / step));
            using var canvas = new SKCanvas(page);
            canvas.Scale(1 / step);
            canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2);
            part.Paint(canvas, [SKColors.Red]);
            var wrong = 0;
            for (var x = 0; x < page.Width; x++)
                for (var y = 0; y < page.Height; y++)
                {
                    var point = new Vector2(x + 0.5f, y + 0.5f) * step - Shape.Size / 2;
                    var isInside = shape.PartAt(point with { Y = -point.Y }) == part;
                    if (page.GetPixel(x, y).Alpha == (isInside ? 0 : 255)) wrong++;
                }
            Assert.True(wrong < 20, $"{wrong} pixels of {shape.Name} are wrong.");
        }));
    }

    [Fact]
    public void A_quick_stroke_reaches_the_point_where_the_pencil_is_lifted()
    {
        book.Take(Pencil).Play.Down(book.On(Sky.X, Sky.Y));
        book.Play.World.Input.MovePointer(book.On(Belly.X, Belly.Y));
        book.Play.Up().Wait(0.2f).MoveTo(default);
        Assert.Equal(Red, book.Seen(Belly.X, Belly.Y));
    }

    [Fact]
    public void An_undone_mark_can_be_redone_until_another_one_is_made()
    {
        var game = book.Play.Get<GameManager>();
        book.Take(Bucket).Tap(Belly.X, Belly.Y).Choose(1).Tap(Belly.X, Belly.Y);
        book.Play.Wait(1).Tap(game.undoButton).MoveTo(default);
        Assert.Equal(Red, book.Seen(Belly.X, Belly.Y));
        book.Play.Tap(game.redoButton).MoveTo(default);
        Assert.Equal(Orange, book.Seen(Belly.X, Belly.Y));

        book.Play.Tap(game.undoButton).Tap(game.undoButton);
        Assert.Equal((0, false), (book.Page.Count, game.undoButton.IsUsable));
        book.Take(Stamp).Tap(0, 0);
        book.Play.Frames(1).Tap(game.redoButton);
        Assert.Equal((1, false), (book.Page.Count, game.redoButton.IsUsable));
    }

    /// <summary>A page would be slow if each redone mark stayed separate.</summary>
    [Fact]
    public void Redone_marks_are_merged_into_one_picture()
    {
        var game = book.Play.Get<GameManager>();
        book.Take(Stamp);
        for (var i = 0; i < 30; i++) book.Tap(0, 0);
        foreach (var button in new[] { game.undoButton, game.redoButton })
            for (var i = 0; i < 30; i++) book.Play.Tap(button);
        Assert.Equal(30, book.Page.Count);
        Assert.InRange(book.Page.Node.Children.Count, 1, 12);
    }

    [Fact]
    public void Clearing_a_page_can_be_undone()
    {
        book.Take(Bucket).Tap(Belly.X, Belly.Y);
        book.Play.Wait(1).World.Find<GameManager>()!.CleanCurrentShapeScreen();
        book.Play.Wait(0.5f).MoveTo(default);
        Assert.Equal(Color.White, book.Seen(Belly.X, Belly.Y));
        book.Open("Game");
        Assert.Equal(Color.White, book.Seen(Belly.X, Belly.Y));
        book.Play.Tap(book.Play.Get<GameManager>().undoButton).MoveTo(default);
        Assert.Equal(Red, book.Seen(Belly.X, Belly.Y));
    }

    /// <summary>Checks that cleared strokes and stamps are eventually deleted, so that the page opens quickly.</summary>
    [Fact]
    public void Marks_cleared_long_ago_are_deleted()
    {
        book.Take(Bucket).Tap(Belly.X, Belly.Y);
        book.Play.Wait(1).World.Find<GameManager>()!.CleanCurrentShapeScreen();
        book.Take(Stamp);
        for (var i = 0; i < 20; i++) book.Tap(4, 3);
        book.Open("Game");
        Assert.Equal(20, book.Page.Count);
        for (var i = 0; i < 20; i++) book.Play.Tap(book.Play.Get<GameManager>().undoButton);
        book.Open("Game");
        Assert.Equal((0, Color.White), (book.Page.Count, book.Seen(Belly.X, Belly.Y)));
    }

    [Fact]
    public void Undoing_many_marks_restores_the_earlier_picture()
    {
        var shape = ShapesManager.shapes[0];
        Mark[] marks = [.. Enumerable.Range(0, 600).Select(i => new DrawnLine(0.1f, true, [$"#{i * 7919 % 0xFFFFFF:X6}"], [i % 11 - 5, i % 7 - 3, i % 5 - 2, i % 3], []))];
        var (page, fresh) = (new DryPaint(), new DryPaint());
        foreach (var mark in marks) page.Add([mark], shape);
        fresh.Add(marks[..333], shape);
        var left = page.GoBack(333);
        Assert.InRange(left, 200, 333);
        page.Add(marks[left..333], shape);
        Assert.True(fresh.Art.Frame.Span.SequenceEqual(page.Art.Frame.Span));
    }

    [Fact]
    public void A_child_can_turn_a_colourful_page_while_it_is_still_opening()
    {
        var file = new DrawingFile(book.Play.World, book.Page.Shape);
        float[] wave = [.. Enumerable.Range(0, 400).Select(i => i % 2 == 0 ? i / 40f - 5 : MathF.Sin(i / 20f) * 4)];
        for (var i = 0; i < 300; i++) file.Add(new DrawnLine(0.5f, true, ["#2F7CF0"], wave, [], "brush"));
        var clock = Stopwatch.StartNew();
        book.Open("Game");
        var opening = clock.Elapsed;

        book.Play.World.Load("Game");
        book.Play.Frames(2);
        Assert.False(book.Page.IsOpen);
        clock.Restart();
        book.Play.Get<GameManager>().NextShape();
        Assert.True(clock.Elapsed < opening / 2, $"The page opens in {opening.TotalSeconds:F1} s, and turning it took {clock.Elapsed.TotalSeconds:F1} s.");
    }

    [Fact]
    public void The_rainbow_fills_an_area_with_all_its_colours()
    {
        book.Take(Bucket).Choose(14).Tap(Belly.X, Belly.Y);
        book.Play.Wait(1).MoveTo(default);
        var screenshot = book.Play.Screenshot();
        var (from, to) = (book.On(-5.9f, Belly.Y), book.On(5.9f, Belly.Y));
        var hues = Enumerable.Range((int)from.X, (int)(to.X - from.X)).Select(x => screenshot[x, (int)(Screen.Size.Y - from.Y)])
            .Where(color => color != Color.White).Select(color => (color.R > 0.6f, color.G > 0.6f, color.B > 0.6f)).Distinct();
        Assert.True(hues.Count() > 3);
    }

    [Fact]
    public void A_tap_draws_a_dot_except_with_the_marker()
    {
        book.Take(Marker).Tap(0, 0);
        Assert.Equal((0, false), (book.Page.Count, book.Page.CanUnDo));
        book.Take(Pencil).Tap(Belly.X, Belly.Y);
        book.Play.MoveTo(default);
        Assert.Equal(Red, book.Seen(Belly.X, Belly.Y));
    }

    [Fact]
    public void Two_fingers_zoom_within_limits_and_leave_no_mark()
    {
        var zoom = book.Play.Get<CameraZoom>();
        foreach (var tool in new[] { Bucket, Pencil, Stamp })
        {
            book.Take(tool).Play.Touch(1, book.On(-1, 0)).Touch(2, book.On(1, 0));
            Assert.False(zoom.IsEnlarged);
            book.Play.Touch(2, book.On(3, 0)).Wait(3);
            Assert.InRange(book.Page.Node.Parent!.UniformScale, 94 * 1.5f, 94 * 1.7f);
            for (var i = 0; i < 10; i++) book.Play.Touch(1, default(Vector2)).Touch(1, book.On(0, 0));
            book.Play.Lift(2).Lift(1);
            zoom.ResetZoom();
            book.Play.Wait(3);
            Assert.Equal(0, book.Page.Count);
        }
    }

    [Fact]
    public void A_second_finger_ends_the_current_stroke()
    {
        book.Take(Pencil).Play.Touch(1, book.On(-3, 3)).Touch(1, book.On(0, 3)).Touch(2, Vector2.One).Touch(1, book.On(3, 3)).Lift(2);
        book.Play.Touch(1, book.On(4, 3)).Lift(1).MoveTo(default);
        Assert.Equal((1, Red, Color.White), (book.Page.Count, book.Seen(-1, 3), book.Seen(2, 3)));
    }

    [Fact]
    public void A_stroke_always_ends_at_the_pointer()
    {
        book.Take(Pencil).Play.Down(book.On(0, 0));
        var line = book.Play.Get<Whale.Media.ColouringBook.Line>().lineRenderer;
        for (var i = 0; i < 2000; i++)
        {
            var at = Angles.Direction(i * 7) * (1 + i / 1000f);
            book.Play.MoveTo(book.On(at.X, at.Y));
            Assert.True(Vector2.Distance(at, line.Points[^1]) < 0.001f);
        }
        Assert.All(line.Points.Zip(line.Points.Skip(1)), pair => Assert.True(Vector2.Distance(pair.First, pair.Second) < 0.2f));
    }

    [Fact]
    public void A_drawing_is_saved_and_can_still_be_undone_the_next_day()
    {
        book.Take(Bucket).Tap(Belly.X, Belly.Y).Take(Brush).Draw(Sky, Back, Belly).Take(Stamp).Tap(3, 3).Tap(4, 3);
        book.Play.Tap(book.Play.Get<GameManager>().undoButton);
        book.Play.Tap(Key.Right).Frames(2);
        Assert.Equal(0, book.Page.Count);
        book.Take(Stamp).Tap(0, 0);

        book.Open("Game");
        Assert.Equal(3, book.Page.Count);
        Assert.True(book.Page.CanUnDo);
        book.Play.Tap(Key.Right);
        Assert.Equal(1, book.Page.Count);
        book.Play.Tap(Key.Left).Tap(Key.Left);
        Assert.Equal(("32/32", "FreeArea"), (book.Play.Get<GameManager>().shapeOrder.Text, book.Page.Shape.Name));
        book.Take(Bucket).Tap(0, 0);
    }

    /// <summary>If the child's daily time runs out, the scene ends even while the child is drawing a line.</summary>
    [Fact]
    public void An_unfinished_stroke_is_saved_when_the_scene_ends()
    {
        book.Play.Down(book.On(0, 0)).MoveTo(book.On(2, 0)).World.Load("Album");
        book.Play.Frames(3);
        book.Open("Game");
        Assert.Equal(1, book.Page.Count);
    }

    [Fact]
    public void Each_child_has_their_own_book_and_the_first_gets_the_earlier_drawings()
    {
        book.Take(Stamp).Tap(0, 0);
        book.Open("Game", player: 7);
        Assert.Equal(1, book.Page.Count);
        book.Take(Stamp).Tap(1, 1);

        book.Open("Game", player: 8);
        Assert.Equal(0, book.Page.Count);
        book.Take(Bucket).Tap(0, 0).Tap(Sky.X, Sky.Y).Tap(0, 0);
        book.Open("Game", player: 7);
        Assert.Equal(2, book.Page.Count);
        book.Open("Game", player: 8);
        Assert.Equal(3, book.Page.Count);
    }

    /// <summary>The app merges old strokes and stamps into one picture. The merge must not be visible.</summary>
    [Fact]
    public void A_page_looks_the_same_after_marks_were_merged_or_undone()
    {
        var undo = book.Play.Get<GameManager>().undoButton;
        book.Take(Bucket).Tap(Belly.X, Belly.Y).Choose(14).Take(Marker).Draw(Sky, Back).Take(Brush).Choose(1).Draw(Back, Belly);
        book.Take(Crayon).Draw(Belly, Sky, new(-3, 4)).Take(Garland).Draw(new(-4, -3), new(0, 2), new(4, 2)).Take(Stamp).Tap(4, 3);
        book.Play.Wait(4).MoveTo(default);
        var before = book.Play.Screenshot();
        for (var i = 0; i < 40; i++) book.Tap(5, -3.5f);
        Assert.Equal(46, book.Page.Count);
        for (var i = 0; i < 40; i++) book.Play.Tap(undo);
        Assert.Equal(6, book.Page.Count);
        AssertAlike();

        for (var i = 0; i < 40; i++) book.Tap(5, -3.5f);
        AssertAlike();
        book.Open("Game");
        AssertAlike();

        void AssertAlike()
        {
            book.Play.Wait(1).MoveTo(default);
            var now = book.Play.Screenshot();
            var (from, to) = (book.On(-5.9f, 4.4f), book.On(4.9f, -2.5f));
            var other = 0;
            for (var y = (int)(Screen.Size.Y - from.Y); y < Screen.Size.Y - to.Y; y++)
                for (var x = (int)from.X; x < to.X; x++)
                    if (MathF.Abs(before[x, y].R - now[x, y].R) + MathF.Abs(before[x, y].B - now[x, y].B) > 0.3f) other++;
            Assert.True(other < 1500, $"{other} pixels changed.");
        }
    }

    [Fact]
    public void The_page_zooms_around_the_pointer_and_stays_in_its_frame()
    {
        var (pointer, center) = (book.On(3, 2), book.On(0, 0).X);
        var unit = book.On(1, 0).X - center;
        book.Play.MoveTo(pointer).World.Input.TurnWheel(20);
        book.Play.Wait(2);
        Assert.True(Vector2.Distance(pointer, book.On(3, 2)) < 1);
        Assert.Equal(2.5f * unit, book.On(1, 0).X - book.On(0, 0).X, 1f);

        book.Play.World.Input.Press(Key.RightButton);
        for (var i = 0; i < 40; i++) book.Play.MoveTo(pointer + new Vector2(-i * 5, 0));
        Assert.Equal(pointer.X - 195, book.On(3, 2).X, 1f);
        for (var i = 0; i < 40; i++) book.Play.MoveTo(new Vector2(1500 - i * 25, 500));
        book.Play.World.Input.Release(Key.RightButton);
        book.Play.Wait(1);
        Assert.Equal(center + 6 * unit, book.On(6, 0).X, 1f);
        book.Play.Tap("Whole page").Wait(3);
        Assert.Equal(unit, book.On(1, 0).X - book.On(0, 0).X, 1f);
        Assert.Equal(0, book.Page.Count);
    }

    [Fact]
    public void A_truncated_file_loses_only_its_last_mark()
    {
        book.Take(Stamp).Tap(0, 0).Tap(1, 1).Tap(2, 2);
        var file = book.FileOf("spouting-whale");
        File.WriteAllText(file, File.ReadAllText(file)[..^20]);

        book.Open("Game");
        Assert.Equal(2, book.Page.Count);
        book.Take(Stamp).Tap(3, 3);
        book.Open("Game");
        Assert.Equal(3, book.Page.Count);
    }

    /// <summary>The album may still draw its thumbnails while the child is drawing on a page.</summary>
    [Fact]
    public void A_thumbnail_doesnt_change_a_file_that_is_being_written()
    {
        book.Take(Stamp).Tap(0, 0).Tap(1, 1);
        var file = book.FileOf("spouting-whale");
        var written = File.ReadAllText(file)[..^20];
        File.WriteAllText(file, written);
        Thumbnail.Of(book.Play.World, book.Page.Shape).ToPng(100);
        Assert.Equal(written, File.ReadAllText(file));
    }

    [Fact]
    public void Drawings_are_saved_as_soon_as_the_folder_is_writable_again()
    {
        var folder = Path.GetDirectoryName(book.FileOf(""))!;
        File.WriteAllText(folder, "No folder can be made here.");
        book.Take(Stamp).Tap(0, 0).Tap(1, 1).Play.Get<GameManager>().NextShape();
        book.Tap(2, 2).Play.World.Load("Elsewhere");
        book.Play.Frames(2).World.Load("Game");
        book.Play.Frames(2);
        Assert.Equal(1, book.Page.Count);

        File.Delete(folder);
        book.Play.World.Load("Elsewhere");
        book.Play.Wait(6);
        book.Open("Game");
        Assert.Equal(2, book.Page.Count);
        book.Play.Get<GameManager>().NextShape();
        Assert.Equal(1, book.Page.Count);
    }

    [Fact]
    public void A_drawing_locked_by_another_program_isnt_overwritten()
    {
        book.Take(Stamp).Tap(0, 0).Tap(1, 1);
        book.Play.World.Load("Game");
        // Locks the drawing's file for two frames, as a virus scanner might.
        using (File.Open(book.FileOf("spouting-whale"), FileMode.Open, FileAccess.ReadWrite, FileShare.None)) book.Play.Frames(2);
        Assert.Equal(0, book.Page.Count);
        book.Take(Stamp).Tap(2, 2);
        book.Open("Game");
        Assert.Equal(3, book.Page.Count);
    }

    [Fact]
    public void Tapping_a_picture_in_the_album_opens_it()
    {
        book.Open("Album");
        book.Play.Tap("开始").Wait(1);
        book.Play.Down(new Vector2(1500, 500)).MoveTo(new(1400, 500)).MoveTo(new(1300, 500)).Up().Wait(1);
        book.Play.Tap("Shape-11").Frames(3);

        Assert.Equal(("Game", "house-with-garden"), (book.Play.World.SceneName, book.Page.Shape.Name));
        book.Play.Tap(Key.Escape).Frames(3);
        Assert.Equal(("Album", 1), (book.Play.World.SceneName, book.Play.Get<ScrollSlider>().currentGroupIndex));
        Assert.True(book.Play.Get("Shape-11").Get<ButtonLook>()!.IsChosen);
    }
}
