using Whale.LinePuzzles.OneStroke;

namespace Whale.Tests.Games;

public class OneStrokeTests
{
    readonly Play play = Play.Open(new OneStrokeScene());

    ybhcGameManager Game => play.Get<ybhcGameManager>();
    bool IsWon => play.Texts.Contains("走完了！");

    internal GameTrial GameTrial => new(play.Tap("开始").Wait(1), Lead, () => Game.packs.Levels.Next);

    (int Level, int Looks) drawn;

    /// <summary>Moves the finger to the next cell every 0.3 s. Starts the level again if a cell was missed.</summary>
    void Lead(SimulatedChild child)
    {
        if (drawn.Level != Game.packs.Levels.Current) drawn = (Game.packs.Levels.Current, 0);
        var path = Level.Make(Game.packs.Pack, drawn.Level).Path;
        if (!Game.IsPlaying) return;
        var looks = drawn.Looks++;
        if (looks < path.Count * 3) child.Hold(PositionOf(path[looks / 3]) + new Vector2(20, -25));
        else if (Filled == 1) drawn.Looks = 0;
        else if (looks > path.Count * 3 + 20) child.Tap(Game.gameplay.restartButton);
    }

    [Fact]
    public void Each_path_covers_every_open_cell_once_and_paths_get_gradually_longer()
    {
        for (var pack = 0; pack < ybhcGameManager.PackNames.Length; pack++)
            for (var no = 1; no <= Level.Count; no++)
            {
                var (columns, rows, path) = Level.Make(pack, no);
                Assert.Equal(path, Level.Make(pack, no).Path);
                Assert.Equal(path.Count, path.Distinct().Count());
                Assert.All(path, cell => Assert.True(cell.X >= 0 && cell.Y >= 0 && cell.X < columns && cell.Y < rows));
                Assert.All(path.Zip(path.Skip(1)), step => Assert.True(step.First.IsBeside(step.Second)));
                if (no > 1) Assert.InRange(path.Count - Level.Make(pack, no - 1).Path.Count, 0, 1);
            }
    }

    [Fact]
    public void A_child_wins_one_level_after_another()
    {
        play.Tap("开始").Wait(1);
        for (var no = 1; no <= 5; no++)
        {
            Assert.Contains($"初级 {no}", play.Texts);
            var child = new SimulatedChild(play);
            child.Play(20, () => Lead(child), until: () => IsWon);
            Assert.True(IsWon);
            Assert.True(Game.packs.Levels.IsWon(no));
            play.Wait(0.5f).Tap("下一关").Wait(0.5f);
        }
    }

    [Fact]
    public void Random_moves_get_stuck()
    {
        var (dice, wins) = (new Dice(1), 0);
        for (var no = 11; no <= 20; no++)
        {
            Game.packs.Play(1, no);
            for (var press = 0; press < 200 && !IsWon; press++) play.Tap(dice.Pick([Key.Left, Key.Right, Key.Up, Key.Down]));
            play.Wait(1.5f);
            if (IsWon) wins++;
        }
        Assert.InRange(wins, 0, 1);
    }

    [Fact]
    public void The_guide_hand_leads_only_through_the_very_first_level()
    {
        Game.packs.Play(3, 1);
        Assert.Null(play.Wait(0.5f).World.Find<GuideHand>());

        Game.packs.Play(0, 1);
        Assert.NotNull(play.Wait(0.5f).World.Find<GuideHand>());
        var path = Level.Make(0, 1).Path;
        for (var i = 1; i < path.Count; i++)
        {
            Assert.DoesNotContain(path.Skip(i + 1), cell => cell.IsBeside(path[i - 1]));
            Assert.Equal(path[i] - path[i - 1], Shown);
            Draw(path[i - 1], path[i]);
        }
        Assert.True(Game.packs.Levels.IsWon(1));
    }

    [Fact]
    public void A_path_grows_only_from_its_head_and_can_be_shortened()
    {
        Game.packs.Play(0, 30);
        play.Wait(0.5f);
        var path = Level.Make(0, 30).Path;
        Draw(path[1], path[2]);
        Assert.Equal(1, Filled);
        Draw(path[0], path[1], path[2], path[3], path[2], path[1]);
        Assert.Equal(2, Filled);
        Draw(path[0], path[1], path[2]);
        Assert.Equal(2, Filled);
        Draw(path[1], path[2], path[3]);
        Assert.Equal(4, Filled);
    }

    [Fact]
    public void Each_hint_shows_three_more_steps()
    {
        Game.packs.Play(0, 5);
        foreach (var filled in (int[])[4, 6])
        {
            play.Wait(0.5f).Tap("Hint").Wait(0.5f).Tap("看提示").Wait(0.5f);
            Assert.Equal(filled, Filled);
        }
        Assert.Equal(18, Game.hintCount);
        play.Wait(2);
        Assert.True(Game.packs.Levels.IsWon(5));
        play.Tap("Hide").Wait(0.5f);
        Assert.DoesNotContain("再玩一次", play.Texts);
        Assert.Equal(Level.Make(0, 5).Path.Count, Filled);
        play.Tap("Show").Wait(0.5f).Tap("再玩一次").Wait(0.5f).Tap("Hint").Wait(0.5f).Tap("自己想").Wait(0.5f);
        Assert.Equal(1, Filled);
        Assert.Equal(18, Game.hintCount);
    }

    [Fact]
    public void The_colours_change_together_and_in_a_cycle()
    {
        Game.packs.Play(0, 5);
        var seen = new List<(Scenery, Color, Color)>();
        for (var set = 0; set < 5; set++)
        {
            seen.Add((play.Get<Backdrop>().Scenery, play.Get<Board<ybhcOneLineBlock>>().Color, play.World.FindAll<ybhcOneLineBlock>()[0].fillObj.Tint));
            play.Get<ybhcGameColorManager>().ChangeColor();
        }
        Assert.Equal(4, seen.Distinct().Count());
        Assert.Equal(seen[0], seen[4]);
    }

    /// <summary>Direction of the drag that the guide hand demonstrates.</summary>
    Cell Shown => new(Math.Sign(MathF.Round(Game.gameplay.NextDrag.X)), Math.Sign(MathF.Round(Game.gameplay.NextDrag.Y)));

    int Filled => play.World.FindAll<ybhcOneLineBlock>().Count(block => block.isFilled);

    void Draw(params ReadOnlySpan<Cell> cells)
    {
        play.Down(PositionOf(cells[0]));
        foreach (var cell in cells[1..]) play.MoveTo(PositionOf(cell));
        play.Up();
    }

    Vector2 PositionOf(Cell cell) => play.World.Pointer.ScreenPositionOf(play.Get<Board<ybhcOneLineBlock>>().PieceAt(cell)!.Node);
}
