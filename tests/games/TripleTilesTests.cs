using Whale.MatchPuzzles.TripleTiles;

namespace Whale.Tests.Games;

public class TripleTilesTests
{
    const int TilesPerSet = 3;

    readonly Play play = Play.Open(new TripleTilesScene()).Tap("开始").Wait(0.5f);

    FaGameController Game => play.Get<FaGameController>();

    /// <summary>All tiles, in the pile and in the tray.</summary>
    List<FaBlock> Tiles => play.World.FindAll<FaBlock>();

    List<FaBlock> FreeTiles => Tiles.FindAll(tile => tile.isInteractable);

    /// <summary>The tiles in the tray, without those that are vanishing.</summary>
    List<FaBlock> Tray => Tiles.FindAll(tile => tile.IsInTray && tile.Node.UniformScale > 0.5f);

    [Fact]
    public void Each_level_can_be_cleared_by_completing_the_sets_in_the_tray()
    {
        var lostLevels = new List<int>();
        for (var level = 1; level <= FaLevelLoader.MaxLevel; level++)
        {
            Game.levels.Play(level);
            play.Wait(0.1f);
            var tilesByType = Tiles.GroupBy(tile => tile.Type);
            Assert.All(tilesByType, alikeTiles => Assert.Equal(0, alikeTiles.Count() % TilesPerSet));

            play.Until(IsOver, act: TakeBestTile);
            if (Tiles.Count > 0) lostLevels.Add(level);
        }
        Assert.Empty(lostLevels);

        bool IsOver() => FreeTiles.Count == 0 || Tray.Count == FaSlotManager.SlotCount;

        void TakeBestTile()
        {
            play.Tap(FindBestTile()).Wait(0.4f); // until a complete set has vanished
        }
    }

    [Fact]
    public void Unknown_pictures_and_layers_in_a_file_become_the_nearest_ones()
    {
        const string json = """{"level":1,"blocks":[{"type":0,"x":-2,"y":1,"floor":7},{"type":12,"x":0,"y":0,"floor":-1}]}""";
        FaBlockData[] correctedBlocks = [new(type: 1, x: -2, y: 1, floor: 2), new(type: 9, x: 0, y: 0, floor: 0)];
        Assert.Equal(correctedBlocks, FaLevelLoader.Parse(json).blocks);
        Assert.Throws<FormatException>(() => FaLevelLoader.Parse("""{"level":1,"blocks":[]}"""));
    }

    [Fact]
    public void A_child_wins_the_first_level_and_goes_on_to_the_next_one()
    {
        var child = new SimulatedChild(play);
        play.Wait(0.5f);
        var playingSeconds = child.Play(60, () => child.Tap(FindBestTile()), until: () => FreeTiles.Count == 0);
        Assert.InRange(playingSeconds, 10, 40);
        play.Wait(0.5f);
        Assert.Contains("过关啦！", play.Texts);
        const int scoreOfSevenSets = 7 * 30;
        Assert.Equal(scoreOfSevenSets, play.World.Settings.GetInt("Level1Score"));
        play.Wait(2);
        Assert.Contains("关卡: 2", play.Texts);
    }

    [Fact]
    public void Blind_taps_fill_the_tray_and_the_next_try_starts_afresh()
    {
        Game.levels.Play(20);
        play.Wait(1);
        var blindPlayer = new SimulatedChild(play);
        blindPlayer.Play(120, blindPlayer.TapBlindly, until: () => play.Texts.Contains("放不下啦！"));
        play.Wait(1).Tap("再试一次").Wait(1);
        Assert.Empty(Tray);
        Assert.Contains("分数: 0", play.Texts);
    }

    [Fact]
    public void A_tile_can_be_taken_while_another_finger_rests_on_the_screen()
    {
        play.Wait(0.5f);
        var tile = FindBestTile();
        play.Touch(1, Vector2.Zero);
        play.Touch(2, tile).Lift(2);
        Assert.Equal([tile], Tray);
    }

    [Fact]
    public void A_double_tap_takes_only_the_upper_tile()
    {
        play.Wait(0.5f);
        var upperTile = FreeTiles.Find(tile => Tiles.Exists(other => FaLevelController.Covers(tile.Data, other.Data)))!;
        var position = play.World.Viewport.ScreenPositionOf(upperTile.Node);
        play.Tap(position).Wait(0.2f).Tap(position).Wait(0.1f);
        Assert.Equal([upperTile], Tray);
        Assert.False(play.World.FindNode("Verdict"), "The second tap is marked as a mistake.");

        // Later, the same tap takes the lower tile.
        play.Wait(1).Tap(position);
        Assert.Equal(2, Tray.Count);
    }

    [Fact]
    public void The_undo_button_returns_the_last_tile_from_the_tray_to_its_position()
    {
        play.Wait(0.5f);
        var freeCount = FreeTiles.Count;
        var firstTile = FindBestTile();
        var secondTile = FreeTiles.FindLast(tile => tile.Type != firstTile.Type)!;
        var firstPosition = firstTile.Node.Position2D;
        play.Tap(firstTile).Wait(0.3f);
        play.Tap(secondTile).Wait(0.3f);
        Assert.Equal(2, Tray.Count);
        Assert.Contains(firstTile, Tray);
        Assert.Contains(secondTile, Tray);

        play.Tap(Game.undoButton).Wait(0.5f);
        play.Tap(Game.undoButton).Wait(0.5f);
        play.Tap(Game.undoButton).Wait(0.5f); // does nothing, because the tray is empty
        Assert.Empty(Tray);
        Assert.Equal(freeCount, FreeTiles.Count);
        Assert.Equal(firstPosition.X, firstTile.Node.Position2D.X, 0.01f);
        Assert.Equal(firstPosition.Y, firstTile.Node.Position2D.Y, 0.01f);
        Assert.Equal(1, firstTile.Node.UniformScale, 0.01f);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Wait(0.5f), Act: Tap, Score: () => Game.levels.Current) { Seconds = 300 };

    void Tap(SimulatedChild child)
    {
        if (FreeTiles.Count > 0) child.Tap(FindBestTile());
    }

    /// <summary>Returns the tile that a careful child would tap next, in order to complete a set.</summary>
    FaBlock FindBestTile()
    {
        var freeTiles = FreeTiles;
        var tray = Tray;
        return freeTiles
            .OrderByDescending(AvailableTilesOfSet) // A set with three available tiles can be completed now.
            .ThenByDescending(tile => CountAlike(tray, tile)) // Sets that have been begun come first.
            .ThenByDescending(tile => tile.Data.floor) // Upper tiles come first.
            .ThenBy(tile => tile.Type) // If several sets are equally good, the child stays with one of them.
            .First();

        int AvailableTilesOfSet(FaBlock tile)
        {
            var count = CountAlike(tray, tile) + CountAlike(freeTiles, tile);
            return Math.Min(TilesPerSet, count);
        }

        static int CountAlike(List<FaBlock> tiles, FaBlock tile) => tiles.Count(other => other.Type == tile.Type);
    }
}
