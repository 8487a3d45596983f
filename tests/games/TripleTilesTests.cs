using Whale.MatchPuzzles.TripleTiles;

namespace Whale.Tests.Games;

public class TripleTilesTests
{
    readonly Play play = Play.Open(new TripleTilesScene()).Tap("开始").Wait(0.5f);

    List<FaBlock> Free => play.World.FindAll<FaBlock>().FindAll(block => block.isInteractable);
    List<FaBlock> Tray => play.World.FindAll<FaBlock>().FindAll(block => block.IsInTray && block.Node.UniformScale > 0.5f);

    /// <summary>The tile that a careful child would tap next.</summary>
    FaBlock Wanted => Free.OrderByDescending(block => Math.Min(3, Tray.Count(other => other.Type == block.Type) + Free.Count(other => other.Type == block.Type)))
        .ThenByDescending(block => Tray.Count(other => other.Type == block.Type)).ThenByDescending(block => block.Data.floor).ThenBy(block => block.Type).First();

    internal GameTrial GameTrial => new(play.Wait(0.5f), child => child.Tap(Free.Count > 0 ? Wanted : null), () => play.Get<FaGameController>().levels.Current) { Seconds = 300 };

    [Fact]
    public void Each_level_can_be_cleared_by_completing_the_sets_in_the_tray()
    {
        var lost = new List<int>();
        for (var level = 1; level <= FaLevelLoader.MaxLevel; level++)
        {
            play.Get<FaGameController>().levels.Play(level);
            play.Wait(0.1f);
            Assert.All(play.World.FindAll<FaBlock>().GroupBy(block => block.Type), alike => Assert.Equal(0, alike.Count() % 3));
            play.Until(() => Free.Count == 0 || Tray.Count == FaSlotManager.Slots, () =>
            {
                Wanted.Clicked(Wanted);
                play.Wait(0.4f);
            });
            if (play.World.FindAll<FaBlock>().Count > 0) lost.Add(level);
        }
        Assert.Empty(lost);
    }

    [Fact]
    public void A_child_wins_the_first_level_and_blind_taps_fill_the_tray()
    {
        var child = new SimulatedChild(play);
        play.Wait(0.5f);
        Assert.InRange(child.Play(60, () => child.Tap(Wanted), until: () => Free.Count == 0), 10, 40);
        play.Wait(0.5f);
        Assert.Contains("过关啦！", play.Texts);
        Assert.Equal(210, play.World.Settings.GetInt("Level1Score"));
        play.Wait(2);
        Assert.Contains("关卡: 2", play.Texts);

        play.Get<FaGameController>().levels.Play(20);
        play.Wait(1);
        child.Play(120, child.TapBlindly, until: () => play.Texts.Contains("放不下啦！"));
        play.Wait(1).Tap("再试一次").Wait(1);
        Assert.Empty(Tray);
        Assert.Contains("分数: 0", play.Texts);
    }

    [Fact]
    public void A_tile_can_be_taken_while_another_finger_rests_on_the_screen()
    {
        play.Wait(0.5f);
        var tile = Wanted;
        play.Touch(1, Vector2.Zero).Touch(2, tile).Lift(2);
        Assert.Equal([tile], Tray);
    }

    [Fact]
    public void The_undo_button_returns_the_last_tile_from_the_tray_to_its_position()
    {
        play.Wait(0.5f);
        var (count, first) = (Free.Count, Wanted);
        var position = first.Node.Position2D;
        var second = Free.FindLast(block => block.Type != first.Type)!;
        play.Tap(first).Wait(0.3f).Tap(second).Wait(0.3f);
        Assert.Equal([first, second], Tray.OrderByDescending(block => block == first).ToArray());

        for (var i = 0; i < 3; i++) play.Tap(play.Get<FaGameController>().undoButton).Wait(0.5f);
        Assert.Empty(Tray);
        Assert.Equal(count, Free.Count);
        Assert.Equal(position.X, first.Node.Position2D.X, 0.01f);
        Assert.Equal(position.Y, first.Node.Position2D.Y, 0.01f);
        Assert.Equal(1, first.Node.UniformScale, 0.01f);
    }
}
