using Whale.Media.ColouringBook;
using static Whale.Tests.Media.TestBook;

namespace Whale.Tests.Media;

/// <summary>Tests undo and redo, and that older marks are merged into one picture, so that a page with thousands of marks stays fast.</summary>
public sealed class ColouringUndoTests : IDisposable
{
    readonly TestBook book = new();

    public void Dispose() => book.Dispose();

    // ---- Undo and redo ----

    [Fact]
    public void An_undone_mark_can_be_redone()
    {
        book.Take(Bucket).Tap(Belly);
        book.Choose(OrangeButton).Tap(Belly);
        book.Play.Wait(1);

        book.Undo();
        Assert.Equal(Red, book.ColorAt(Belly));
        book.Redo();
        Assert.Equal(Orange, book.ColorAt(Belly));
    }

    [Fact]
    public void An_undone_mark_can_be_redone_after_the_child_has_turned_the_page()
    {
        book.Take(Bucket).Tap(Belly).Tap(Back);
        book.Undo(times: 2);

        book.Game.NextShape();
        book.Play.Frames(1);
        Assert.False(book.Game.redoButton.IsUsable);

        book.Game.PreviousShape();
        book.Play.Frames(1);
        book.Redo();
        book.Play.Wait(1);
        Assert.Equal(Red, book.ColorAt(Belly));
        Assert.Equal(Color.White, book.ColorAt(Back));
    }

    [Fact]
    public void Undone_marks_are_lost_when_another_one_is_made()
    {
        book.Take(Bucket).Tap(Belly).Tap(Back);
        book.Undo(times: 2);
        Assert.Equal(0, book.Page.Count);
        Assert.False(book.Game.undoButton.IsUsable);

        book.Take(Stamp).Tap(Center);
        book.Play.Frames(1);
        book.Redo();
        Assert.Equal(1, book.Page.Count);
        Assert.False(book.Game.redoButton.IsUsable);
    }

    // ---- Clearing a page ----

    [Fact]
    public void Clearing_a_page_can_be_undone_even_after_a_restart()
    {
        book.Take(Bucket).Tap(Belly);
        ClearPage();
        Assert.Equal(Color.White, book.ColorAt(Belly));
        book.RestartApp("Game");
        Assert.Equal(Color.White, book.ColorAt(Belly));

        book.Undo();
        Assert.Equal(Red, book.ColorAt(Belly));
    }

    /// <summary>Checks that cleared strokes and stamps are eventually deleted, so that the page opens quickly.</summary>
    [Fact]
    public void Marks_cleared_long_ago_are_deleted()
    {
        const int marksUntilDeletion = 20;
        book.Take(Bucket).Tap(Belly);
        ClearPage();
        book.Take(Stamp).Tap(new Vector2(4, 3), times: marksUntilDeletion);
        book.RestartApp("Game");
        Assert.Equal(marksUntilDeletion, book.Page.Count); // Only the stamps are left.

        // The deleted marks don't come back when the child undoes all others.
        book.Undo(times: marksUntilDeletion);
        book.RestartApp("Game");
        Assert.Equal(0, book.Page.Count);
        Assert.Equal(Color.White, book.ColorAt(Belly));
    }

    void ClearPage()
    {
        book.Play.Wait(1);
        book.Game.CleanCurrentShapeScreen();
        book.Play.Wait(0.5f);
    }

    // ---- Merged marks ----

    /// <summary>A page would be slow if each redone mark stayed separate.</summary>
    [Fact]
    public void Redone_marks_are_merged_into_one_picture()
    {
        const int maxSeparateMarks = 12;
        book.Take(Stamp).Tap(Center, times: 30);
        book.Undo(times: 30);
        book.Redo(times: 30);
        Assert.Equal(30, book.Page.Count);
        var separateMarks = book.Page.Node.Children.Count;
        Assert.InRange(separateMarks, 1, maxSeparateMarks);
    }

    [Fact]
    public void A_page_looks_the_same_after_its_marks_were_merged()
    {
        UseAllTools();
        var before = book.TakeScreenshot();
        StampInCorner(times: 40); // makes so many marks that the earlier ones are merged
        AssertUnchanged(before);
    }

    [Fact]
    public void A_page_looks_the_same_after_merged_marks_were_undone()
    {
        UseAllTools();
        var before = book.TakeScreenshot();
        var count = book.Page.Count;
        StampInCorner(times: 40);
        book.Undo(times: 40);
        Assert.Equal(count, book.Page.Count);
        AssertUnchanged(before);
    }

    [Fact]
    public void A_page_looks_the_same_after_a_restart()
    {
        UseAllTools();
        var before = book.TakeScreenshot();
        StampInCorner(times: 40);
        book.RestartApp("Game");
        AssertUnchanged(before);
    }

    /// <summary>Makes a mark with each tool except the pencil.</summary>
    void UseAllTools()
    {
        book.Take(Bucket).Tap(Belly);
        book.Choose(RainbowButton).Take(Marker).Draw(Air, Back);
        book.Take(Brush).Choose(OrangeButton).Draw(Back, Belly);
        book.Take(Crayon).Draw(Belly, Air, new(-3, 4));
        book.Take(Garland).Draw(new(-4, -3), new(0, 2), new(4, 2));
        book.Take(Stamp).Tap(new(4, 3));
        book.Play.Wait(4);
    }

    /// <summary>Stamps a point outside the area that <see cref="AssertUnchanged"/> compares.</summary>
    void StampInCorner(int times)
    {
        var count = book.Page.Count;
        book.Tap(new(5, -3.5f), times);
        Assert.Equal(count + times, book.Page.Count);
    }

    void AssertUnchanged(Screenshot before)
    {
        book.Play.Wait(1);
        var changedPixels = book.CountChangedPixels(before);
        // A few pixels at the edges of the marks may differ, because the merged picture is scaled to the screen.
        Assert.True(changedPixels < 1500, $"{changedPixels} pixels changed.");
    }

    /// <summary>To undo a merged mark, the app restores an earlier picture and draws the marks after it again.</summary>
    [Fact]
    public void Undoing_many_merged_marks_restores_the_earlier_picture()
    {
        const int remainingMarks = 333;
        const int minRestoredMarks = 200; // The fewer marks are restored, the longer it takes to draw the missing ones again.
        var shape = ShapesManager.shapes[0];
        var marks = RandomLines(600);
        var expectedPicture = new MergedMarks();
        expectedPicture.Add(marks[..remainingMarks], shape);

        var picture = new MergedMarks();
        foreach (var mark in marks) picture.Add([mark], shape);
        var restoredMarks = picture.RestoreSnapshot(maxCount: remainingMarks);
        Assert.InRange(restoredMarks, minRestoredMarks, remainingMarks);
        picture.Add(marks[restoredMarks..remainingMarks], shape);
        Assert.True(expectedPicture.Art.CurrentPixels.Span.SequenceEqual(picture.Art.CurrentPixels.Span));
    }

    /// <summary>Returns lines with random colours and positions.</summary>
    static Mark[] RandomLines(int count)
    {
        var dice = new Dice(1);
        var lines = new Mark[count];
        for (var i = 0; i < count; i++)
        {
            var color = $"#{dice.Range(0, 0x1000000):X6}";
            var start = new Vector2(dice.Range(-5f, 5f), dice.Range(-3f, 3f));
            var end = new Vector2(dice.Range(-5f, 5f), dice.Range(-3f, 3f));
            lines[i] = new DrawnLine(0.1f, IsRound: true, [color], [start.X, start.Y, end.X, end.Y], Drips: []);
        }
        return lines;
    }
}
