using Whale.PlacementPuzzles.CubeChain;

namespace Whale.Tests.Games;

public class CubeChainTests
{
    readonly Play play = Play.Open(new CubeChainScene()).Tap("开始").Wait(0.5f);

    GameController Game => play.The<GameController>();

    /// <summary>Cells from one to the star, past the chain.</summary>
    int WayFrom(Cell cell, CubeMap map)
    {
        var (seen, queue) = (new HashSet<Cell> { cell }, new Queue<(Cell, int)>([(cell, 0)]));
        while (queue.TryDequeue(out var now))
        {
            if (now.Item1 == map.Star) return now.Item2;
            foreach (var side in new[] { Cell.Up, Cell.Down, Cell.Left, Cell.Right })
                if (now.Item1 + side is var next && Game.IsPositionEmpty(next) && !map.IsThorn(next) && seen.Add(next)) queue.Enqueue((next, now.Item2 + 1));
        }
        return 1000;
    }

    [Fact]
    public void A_child_waits_for_the_right_side_and_wins_all_levels()
    {
        var child = new Beginner(play);
        play.Tap("Level 1").Wait(1);
        for (var level = 1; level <= CubeMap.Count; level++)
        {
            Assert.Contains($"第 {level} 关", play.Texts);
            var map = CubeMap.Of(level);
            var took = 0f;
            while (!Game.levels.IsWon(level) && took < 150)
            {
                var (seen, since) = (Game.Marker, 0);
                took += child.Play(150 - took, () =>
                {
                    since = Game.Marker == seen ? since + 1 : 0;
                    seen = Game.Marker;
                    if (Game.IsPlaying && since < 3 && !map.IsThorn(seen) && WayFrom(seen, map) < WayFrom(Game.Head, map)) child.Tap(new Vector2(1200, 400));
                }, until: () => Game.levels.IsWon(level));
            }
            Assert.InRange(took, 3, 60);
            play.Wait(2);
        }
    }

    [Fact]
    public void Blind_taps_end_in_thorns_or_a_knot_and_the_level_begins_again()
    {
        Game.levels.Play(4);
        new Beginner(play).Play(60, () => { if (play.World.Time.Frame % 30 == 0) play.Tap(Key.Space); });
        Assert.False(Game.levels.IsWon(4));
        play.Tap(Key.Escape).Wait(5);
        Assert.Contains("1", play.Texts);
        Assert.False(Game.IsPlaying);
    }
}
