using Whale.Media.ColouringBook;
using static Whale.Tests.Media.TestBook;

namespace Whale.Tests.Media;

/// <summary>Tests that the colouring book opens the right pages, and saves the drawings on them.</summary>
public sealed class SavedDrawingTests : IDisposable
{
    readonly TestBook book = new();

    public void Dispose() => book.Dispose();

    // ---- Turning pages ----

    [Fact]
    public void The_blank_page_comes_before_the_first_one_and_can_be_filled()
    {
        book.Play.Tap(Key.Left);
        Assert.Equal("32/32", book.Game.shapeOrder.Text);
        Assert.Equal("FreeArea", book.Page.Shape.Name);
        book.Take(Bucket).Tap(Center);
        Assert.Equal(1, book.Page.Count);
    }

    /// <summary>Opening the page takes a while. A child who turns it meanwhile shouldn't wait until all its lines are drawn.</summary>
    [Fact]
    public async Task A_child_can_turn_a_colourful_page_while_it_is_still_opening()
    {
        const int lines = 300;
        const int linesToMerge = lines - 12; // The last 12 lines stay separate, because the child may undo them.
        SaveLongLines(lines);
        TurnPage();

        // On a busy machine, the lines may all be merged before the test turns the page. Then it tries again.
        var mergedLines = linesToMerge;
        for (var attempt = 0; attempt < 5 && mergedLines == linesToMerge; attempt++)
        {
            book.Game.PreviousShape(); // begins to open the page with the lines
            var merging = book.Page.MergingOlderMarks;
            book.Game.NextShape();
            mergedLines = await merging;
        }
        Assert.True(mergedLines < linesToMerge, "The page turned only after all lines were merged.");
    }

    /// <summary>Saves long lines on the first page.</summary>
    void SaveLongLines(int count)
    {
        var wavePoints = new List<float>(); // x and y of each point
        for (var i = 0; i < 200; i++)
        {
            wavePoints.Add(i / 20f - 5);
            wavePoints.Add(MathF.Sin(i / 10f) * 4);
        }
        var wave = new DrawnLine(0.5f, IsRound: true, ["#2F7CF0"], [.. wavePoints], Drips: [], Texture: "brush");
        var file = new DrawingFile(book.Play.World, book.Page.Shape);
        for (var i = 0; i < count; i++) file.Add(wave);
    }

    /// <summary>"Shape-11" is the house on the second page of the album.</summary>
    [Fact]
    public void Tapping_a_picture_in_the_album_opens_it()
    {
        book.RestartApp("Album");
        book.Play.Tap("开始").Wait(1);
        SwipeToTheLeft();
        book.Play.Tap("Shape-11").Frames(3);
        Assert.Equal("Game", book.Play.World.SceneName);
        Assert.Equal("house-with-garden", book.Page.Shape.Name);

        // Going back leads to the same page of the album, where the picture is highlighted.
        book.Play.Tap(Key.Escape).Frames(3);
        Assert.Equal("Album", book.Play.World.SceneName);
        Assert.Contains("2/4", book.Play.Texts);
        Assert.True(book.Play.Get("Shape-11").Get<ButtonLook>()!.IsChosen);
    }

    void SwipeToTheLeft() => book.Play.Down(new Vector2(1500, 500)).MoveTo(new(1400, 500)).MoveTo(new(1300, 500)).Up().Wait(1);

    // ---- Saving ----

    [Fact]
    public void Each_page_keeps_its_drawing_after_a_restart()
    {
        book.Take(Bucket).Tap(Belly);
        book.Take(Brush).Draw(Air, Back, Belly);
        TurnPage();
        Assert.Equal(0, book.Page.Count);
        book.Take(Stamp).Tap(Center);

        book.RestartApp("Game");
        Assert.Equal(2, book.Page.Count);
        TurnPage();
        Assert.Equal(1, book.Page.Count);
    }

    [Fact]
    public void An_undone_mark_stays_undone_after_a_restart_and_the_others_can_be_undone()
    {
        book.Take(Stamp).Tap(new(3, 3)).Tap(new(4, 3));
        book.Undo();
        TurnPage();
        book.RestartApp("Game");
        Assert.Equal(1, book.Page.Count);
        Assert.True(book.Page.CanUnDo);
    }

    void TurnPage() => book.Play.Tap(Key.Right).Frames(2);

    /// <summary>If the child's daily time runs out, the scene ends even while the child is drawing a line.</summary>
    [Fact]
    public void An_unfinished_stroke_is_saved_when_the_scene_ends()
    {
        book.Play.Down(book.ToScreen(Center)).MoveTo(book.ToScreen(Air));
        book.Play.World.Load("Album");
        book.Play.Frames(3);
        book.RestartApp("Game");
        Assert.Equal(1, book.Page.Count);
    }

    // ---- Several children ----

    const int FirstChild = 7;
    const int SecondChild = 8;

    [Fact]
    public void Each_child_has_their_own_book()
    {
        book.RestartApp("Game", FirstChild);
        book.Take(Stamp).Tap(Center);
        book.RestartApp("Game", SecondChild);
        Assert.Equal(0, book.Page.Count);
        book.Take(Stamp).Tap(Belly).Tap(Back);

        book.RestartApp("Game", FirstChild);
        Assert.Equal(1, book.Page.Count);
        book.RestartApp("Game", SecondChild);
        Assert.Equal(2, book.Page.Count);
    }

    [Fact]
    public void The_first_child_who_signs_in_gets_the_earlier_drawings()
    {
        book.Take(Stamp).Tap(Center); // Nobody is signed in yet.
        book.RestartApp("Game", FirstChild);
        Assert.Equal(1, book.Page.Count);
        book.RestartApp("Game", SecondChild);
        Assert.Equal(0, book.Page.Count);
    }

    // ---- Damaged and locked files ----

    [Fact]
    public void A_truncated_file_loses_only_its_last_mark()
    {
        book.Take(Stamp).Tap(Belly).Tap(Back).Tap(Air);
        TruncateFile();
        book.RestartApp("Game");
        Assert.Equal(2, book.Page.Count);

        book.Take(Stamp).Tap(Center);
        book.RestartApp("Game");
        Assert.Equal(3, book.Page.Count);
    }

    /// <summary>The album may still draw its thumbnails while the child is drawing on a page.</summary>
    [Fact]
    public void A_thumbnail_doesnt_change_a_file_that_is_being_written()
    {
        book.Take(Stamp).Tap(Belly).Tap(Back);
        TruncateFile();
        var unfinishedText = File.ReadAllText(book.FirstFile);
        Thumbnail.Of(book.Play.World, book.Page.Shape).ToPng(100);
        Assert.Equal(unfinishedText, File.ReadAllText(book.FirstFile));
    }

    /// <summary>Removes the end of the last mark, as if the app had crashed while it saved the drawing.</summary>
    void TruncateFile()
    {
        const int lostLetters = 20;
        var text = File.ReadAllText(book.FirstFile);
        File.WriteAllText(book.FirstFile, text[..^lostLetters]);
    }

    [Fact]
    public void A_drawing_survives_if_another_program_deletes_its_file_while_the_page_is_open()
    {
        book.Take(Stamp).Tap(Belly).Tap(Back);
        File.Delete(book.FirstFile);
        book.Tap(Center);
        book.RestartApp("Game");
        Assert.Equal(3, book.Page.Count);
    }

    [Fact]
    public void Drawings_are_saved_as_soon_as_the_folder_is_writable_again()
    {
        // A file with the folder's name prevents the app from creating the folder.
        var folder = Path.GetDirectoryName(book.FirstFile)!;
        File.WriteAllText(folder, "");
        book.Take(Stamp).Tap(Belly).Tap(Back);
        book.Game.NextShape();
        book.Tap(Center);

        // Until they can be saved, the drawings stay in memory, even if the child plays another game.
        LeaveBook();
        book.Play.World.Load("Game");
        book.Play.Frames(2);
        Assert.Equal(1, book.Page.Count); // The second page is still open.

        File.Delete(folder);
        LeaveBook();
        book.Play.Wait(6); // The app tries to save the drawings every five seconds.
        book.RestartApp("Game");
        Assert.Equal(2, book.Page.Count);
        book.Game.NextShape();
        Assert.Equal(1, book.Page.Count);
    }

    /// <summary>Opens a scene of another game.</summary>
    void LeaveBook()
    {
        book.Play.World.Load("Elsewhere");
        book.Play.Frames(2);
    }

    [Fact]
    public void A_drawing_locked_by_another_program_isnt_overwritten()
    {
        book.Take(Stamp).Tap(Belly).Tap(Back);
        // While the page opens, another program has locked its file, as a virus scanner might.
        using (File.Open(book.FirstFile, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            book.Play.World.Load("Game");
            book.Play.Frames(2);
        }
        Assert.Equal(0, book.Page.Count);

        book.Take(Stamp).Tap(Center);
        book.RestartApp("Game");
        Assert.Equal(3, book.Page.Count);
    }
}
