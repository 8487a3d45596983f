using System.Globalization;
using Whale.MatchPuzzles.FruitLink;

namespace Whale.Tests.Games;

public class FruitLinkTests
{
    readonly Play play = Play.Open(new FruitLinkScene()).Tap("开始").Wait(2);

    Board<SglFruit> Board => play.Get<SglGameManager>().board;

    int Score => int.Parse(play.Get<SglGameManager>().scoreText.Text, NumberStyles.AllowThousands);

    internal GameTrial GameTrial => new(play, LinkThree, () => Score);

    void LinkThree(SimulatedChild child)
    {
        if (FindChain() is { } chain) child.Draw([.. chain.Select(OnScreen)], search: 3);
    }

    Cell[]? FindChain()
    {
        var pairs = (from item in Board.Cells from other in Board.Cells where item.Touches(other) && Kind(item) == Kind(other) && Kind(item) != null select (item, other)).ToArray();
        return (from first in pairs from second in pairs where first.other == second.item && first.item != second.other select new[] { first.item, first.other, second.other }).FirstOrDefault();
    }

    int? Kind(Cell cell) => Board.PieceAt(cell) is { } fruit ? fruit.fruitType : null;

    Vector2 OnScreen(Cell cell) => Board.Node.Get<Box>()!.LocalToScreen(Board.PositionOf(cell));

    [Fact]
    public void A_chain_needs_three_equal_neighbours()
    {
        Lay();
        Draw(new(0, 0), new(1, 0));
        Assert.Equal(0, Score);
        Assert.DoesNotContain(play.World.FindAll<SglFruit>(), fruit => fruit.isSelected);
        play.Frames(4);
        Assert.All(new Cell[] { new(0, 0), new(1, 0), new(2, 1) }, cell => Assert.True(Board.PieceAt(cell)!.Node.EffectScale > 1.02f));

        // The path goes back by one cell and crosses a fruit that doesn't match.
        Cell[] path = [new(0, 0), new(1, 0), new(2, 1), new(1, 0), new(0, 1), new(1, 1), new(2, 2), new(1, 2)];
        Draw(path);
        Assert.Equal(200, Score);
        play.Wait(2);
        Assert.Equal(49, Board.Pieces.Count());
        Assert.Contains("最高分：200", play.Texts);

        // Tests that the child can draw a chain immediately after a restart, even if fruits were still falling.
        Lay();
        Draw(path);
        play.Get<SglGameManager>().Play();
        Lay();
        Draw(path);
        Assert.Equal(200, Score);

        void Lay()
        {
            var kinds = new[,] { { 0, 0, 1 }, { 1, 0, 0 }, { 2, 0, 0 } };
            for (var x = 0; x < 3; x++)
                for (var y = 0; y < 3; y++) Board.PieceAt(new(x, y))!.fruitType = kinds[y, x];
        }
    }

    [Fact]
    public void The_guide_hand_draws_a_chain_until_the_child_does()
    {
        var chain = FindShown();
        Assert.Equal(3, chain.Length);
        Assert.Single(chain.Select(fruit => fruit.fruitType).Distinct());

        // Changes all other fruits, so that no other chain is left.
        foreach (var other in Board.Cells.Where(cell => !chain.Contains(Board.PieceAt(cell))))
            Board.PieceAt(other)!.fruitType = (chain[0].fruitType + 1 + other.X % 2 + other.Y % 2 * 2) % SglFruit.Kinds;
        var ends = FindChain()!;
        play.Tap(OnScreen(ends[0]));
        Assert.DoesNotContain(play.World.FindAll<SglFruit>(), fruit => fruit.isSelected);
        Assert.Equal(chain, FindShown());

        play.Tap(OnScreen(ends[2])).Frames(2);
        Assert.True(Board.PieceAt(ends[2])!.isSelected, "The guide hand doesn't continue from the tapped fruit.");
        Assert.False(play.World.FindNode("Verdict"));
        var (cell, stranger) = (from item in Board.Cells from other in Board.Cells where item.IsBeside(other) && Kind(item) != Kind(other) select (item, other)).First();
        Draw(cell, stranger);
        Assert.True(play.World.FindNode("Verdict"));

        Draw(FindChain()!);
        Assert.Equal(100, Score);
        Assert.False(play.World.FindNode("Hand"));

        SglFruit[] FindShown()
        {
            play.Until(() => play.World.FindAll<SglFruit>().Count(fruit => fruit.isSelected) == 3);
            return [.. play.World.FindAll<SglFruit>().Where(fruit => fruit.isSelected)];
        }
    }

    [Fact]
    public void A_child_who_finds_no_chain_is_shown_one()
    {
        play.Wait(2.5f);
        var shown = new HashSet<SglFruit>();
        for (var wait = 0; wait < 10; wait++) shown.UnionWith(play.Wait(0.1f).World.FindAll<SglFruit>().Where(fruit => fruit.Node.EffectScale > 1.02f));
        Assert.Equal(3, shown.Count);
        Assert.Single(shown.Select(fruit => fruit.fruitType).Distinct());
    }

    [Fact]
    public void A_child_links_fruit_for_minutes_and_the_best_score_is_saved()
    {
        var child = new SimulatedChild(play);
        child.Play(60, () =>
        {
            if (FindChain() is { } chain) Draw(chain);
            play.Wait(3);
        });
        var best = play.Texts.First(text => text.StartsWith("最高分："));
        Assert.True(int.Parse(best[4..], NumberStyles.AllowThousands) >= 1000, best);
        play.Tap(Key.Escape).Wait(0.5f).Tap(Key.Escape).Wait(0.5f).Tap("开始").Wait(1);
        Assert.Contains(best, play.Texts);
        Assert.Equal(0, Score);
    }

    [Fact]
    public void Chains_in_quick_succession_bring_more_and_more_points()
    {
        Assert.Equal(100, PointsOfNextChain());
        Assert.Equal(120, PointsOfNextChain());
        Assert.Equal(150, PointsOfNextChain());
        Assert.Contains("连击 x3!", play.Texts);
        play.Wait(2);
        Assert.Equal(100, PointsOfNextChain());

        int PointsOfNextChain()
        {
            var before = Score;
            Draw(FindChain()!);
            play.Wait(2);
            return Score - before;
        }
    }

    [Fact]
    public void A_new_record_is_praised_once()
    {
        play.World.Settings.Set("SglHighScore", 250);
        play.Tap(Key.Escape).Wait(0.5f).Tap(Key.Escape).Wait(0.5f).Tap("开始").Wait(2);
        var praises = new List<int>();
        for (var link = 1; link <= 5; link++)
        {
            for (var x = 0; x < 3; x++) Board.PieceAt(new(x, 0))!.fruitType = 0;
            for (var x = 0; x < 4; x++) Board.PieceAt(new(x, 1))!.fruitType = 1;
            Board.PieceAt(new(3, 0))!.fruitType = 2;
            Draw(new(0, 0), new(1, 0), new(2, 0));
            if (play.Texts.Contains("新纪录！")) praises.Add(link);
            play.Wait(2);
        }
        Assert.Equal([3], praises);
    }

    void Draw(params Cell[] path)
    {
        play.Down(OnScreen(path[0]));
        foreach (var cell in path) play.MoveTo(OnScreen(cell));
        play.Up();
    }
}
