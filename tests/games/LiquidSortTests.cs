using Whale.LinePuzzles.LiquidSort;

namespace Whale.Tests.Games;

public class LiquidSortTests
{
    readonly Play play = Play.Open(new LiquidSortScene());

    dspLevelManager Game => play.Get<dspLevelManager>();
    dspHolder[] Tubes => [.. play.World.FindAll<dspHolder>().OrderByDescending(tube => tube.OriginalPoint.Y).ThenBy(tube => tube.OriginalPoint.X)];
    Levels Easy => play.Get<Levels>();
    Vector2 MiddleOf(dspHolder tube) => play.World.Pointer.WorldToScreen(tube.Node.Position + new Vector3(0, 2, 0));
    bool IsWon => play.Texts.Contains("下一关");

    internal GameTrial GameTrial => new(play.Tap("开始").Wait(0.5f), Pour, () => Game.Level.IsSorted ? 1 : 0);

    void Pour(SimulatedChild child)
    {
        if (!Game.IsPlaying || Game.IsTransfer || Game.Level.Solve() is not [var (from, to), ..]) return;
        child.Tap(MiddleOf(Tubes[Tubes[from].IsPending ? to : from]));
    }

    [Theory]
    [InlineData(GameMode.Easy)]
    [InlineData(GameMode.Normal)]
    [InlineData(GameMode.Hard)]
    public void Each_level_can_be_won(GameMode mode)
    {
        for (var no = 1; no <= Level.Count; no++)
        {
            var level = Level.Make(mode, no);
            foreach (var (from, to) in level.Solve()!) Assert.True(level.CanPour(from, to) && level.Pour(from, to) > 0);
            Assert.True(level.IsSorted);
        }
    }

    [Fact]
    public void A_child_wins_one_level_after_another()
    {
        play.Tap("开始").Wait(0.5f);
        for (var no = 1; no <= 4; no++)
        {
            Assert.Contains($" 等级\n {no}", play.Texts);
            var child = new SimulatedChild(play);
            child.Play(90, () => Pour(child), until: () => IsWon);
            Assert.True(Easy.IsWon(no));
            play.Wait(0.5f).Tap("下一关").Wait(0.5f);
        }
    }

    [Fact]
    public void Blind_taps_get_stuck()
    {
        var won = 0;
        foreach (var no in (int[])[5, 10, 15, 20])
        {
            Game.packs.Play((int)GameMode.Easy, no);
            var dice = new Dice(no);
            for (var tap = 0; tap < 60 && !IsWon; tap++) play.Tap(MiddleOf(dice.Pick(Tubes))).Wait(0.8f);
            if (Easy.IsWon(no)) won++;
        }
        Assert.InRange(won, 0, 1);
    }

    [Fact]
    public void Seven_tubes_stand_in_two_rows_and_can_pour_between_them()
    {
        Game.packs.Play((int)GameMode.Hard, 1);
        play.Wait(0.5f);
        Assert.Equal([4, 3], Tubes.GroupBy(tube => tube.OriginalPoint.Y).Select(row => row.Count()));
        Assert.Equal(Game.Level.Map.Select(tube => (float)tube.Length), Tubes.Select(tube => tube.CurrentTotal));
        var (total, goal) = (Tubes[0].CurrentTotal, Game.Level.Map.ToList().IndexOf(""));
        play.Tap(MiddleOf(Tubes[0])).Wait(0.3f).Tap(MiddleOf(Tubes[goal])).Wait(2.3f);
        Assert.InRange(Tubes[goal].CurrentTotal, 1, 4);
        Assert.Equal(total, Tubes[0].CurrentTotal + Tubes[goal].CurrentTotal);
    }

    [Fact]
    public void Pours_can_be_undone_and_a_level_can_be_left_during_one()
    {
        play.Tap("开始").Wait(0.5f).Tap(Key.Escape).Wait(0.5f).Tap(Key.Escape).Wait(0.5f).Tap("普通\n0/30").Wait(0.5f);
        var map = Game.Level.Map.ToArray();
        var path = Game.Level.Solve()!;
        foreach (var (from, to) in path.Take(2)) play.Tap(MiddleOf(Tubes[from])).Wait(0.3f).Tap(MiddleOf(Tubes[to])).Tap(MiddleOf(Tubes[from])).Wait(2.3f);
        Assert.NotEqual(map, Game.Level.Map);
        var total = Tubes.Sum(tube => tube.CurrentTotal);
        for (var i = 0; i < 3; i++) play.Tap(Game.undoButton).Wait(2.3f);
        Assert.Equal(map, Game.Level.Map);
        Assert.Equal(total, Tubes.Sum(tube => tube.CurrentTotal));

        play.Tap(MiddleOf(Tubes[path[0].From])).Tap(MiddleOf(Tubes[path[0].To])).Wait(1).Tap(Key.Escape).Wait(0.5f);
        Assert.Empty(Tubes);
        play.Tap("Level 1").Wait(0.5f).Tap(MiddleOf(Tubes[path[0].From]));
        Assert.True(Tubes[path[0].From].IsPending);
    }

    [Fact]
    public void The_last_level_leads_back_to_the_choice_of_difficulty()
    {
        Game.packs.Play((int)GameMode.Hard, Level.Count - 1);
        for (var skipped = 0; skipped < 2; skipped++) play.Wait(0.5f).Tap("跳过").Wait(0.6f).Tap("跳过").Wait(0.5f);
        Assert.Contains("Congratulations!", play.Texts);
        play.Tap("Ok").Wait(0.5f);
        Assert.Contains("困难\n2/30", play.Texts);
    }

    [Fact]
    public void A_double_tap_skips_only_one_level()
    {
        Game.packs.Play((int)GameMode.Easy, 4);
        play.Wait(0.5f).Tap("跳过").Wait(0.6f).Tap("跳过").Tap("跳过").Wait(0.5f);
        Assert.Contains(" 等级\n 5", play.Texts);
        Assert.Equal((true, false), (Easy.IsWon(4), Easy.IsWon(5)));
    }
}
