using Whale.MatchPuzzles.NumberTiles;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class NumberTilesTests
{
    const int TopRow = 3;
    const int BottomRow = 0;

    readonly Play play = Play.Open(new NumberTilesScene()).Tap("开始").Wait(0.5f);

    TtGameManager Game => play.Get<TtGameManager>();
    Board<Tile> Grid => Game.board.grid;
    int TileCount => Grid.Pieces.Count();
    int BestScore => play.World.Settings.GetInt("hiscore");

    [Theory]
    [InlineData(new[] { 2, 2, 2, 0 }, new[] { 4, 2, 0, 0 }, 4)]
    [InlineData(new[] { 2, 2, 4, 4 }, new[] { 4, 8, 0, 0 }, 12)]
    [InlineData(new[] { 4, 4, 8, 0 }, new[] { 8, 8, 0, 0 }, 8)]
    [InlineData(new[] { 4096, 0, 0, 4096 }, new[] { 4096, 0, 0, 0 }, 4096)] // No number is higher than 4096, so the sum isn't 8192.
    public void Two_equal_tiles_merge_once_per_move(int[] row, int[] mergedRow, int score)
    {
        PutInTopRow(row);
        play.Tap(Key.Left).Wait(0.05f);
        Assert.Equal(mergedRow, NumbersInRow(TopRow));
        Assert.Equal(score, Game.score);
        Assert.Equal(score, BestScore);

        play.Wait(0.5f);
        var mergedTiles = mergedRow.Count(number => number > 0);
        Assert.Equal(mergedTiles + 1, TileCount); // One tile is new.
    }

    [Fact]
    public void Each_move_adds_a_tile_unless_no_tile_could_move()
    {
        PutInTopRow([2, 4, 2, 4]);
        play.Tap(Game.upButton).Wait(0.5f);
        Assert.Equal(4, TileCount);

        play.Tap(Game.downButton).Wait(0.5f);
        Assert.Equal(5, TileCount);
    }

    [Fact]
    public void Only_the_first_direction_of_a_swipe_counts()
    {
        PutInTopRow([2, 4, 2, 4]);
        var middle = play.World.Viewport.ScreenPositionOf(Grid.Node);
        play.Down(middle);
        play.MoveTo(middle + new Vector2(10, -100)); // down
        play.MoveTo(middle + new Vector2(200, -100)); // to the right
        play.Up().Wait(0.5f);
        Assert.Equal([2, 4, 2, 4], NumbersInRow(BottomRow));
        Assert.Equal(5, TileCount);
    }

    /// <summary>Clears the board and puts these numbers in its top row. A cell with 0 remains free.</summary>
    void PutInTopRow(int[] numbers)
    {
        Game.board.ClearBoard();
        for (var x = 0; x < numbers.Length; x++)
        {
            if (numbers[x] == 0) continue;
            var tile = Game.board.tilePrefab.Instantiate(Grid.Node).Get<Tile>()!;
            tile.SetState(Game.board.tileStates.First(state => state.number == numbers[x]));
            Grid.Put(tile, new(x, TopRow));
        }
    }

    /// <summary>Returns the numbers in a row, with 0 for each free cell.</summary>
    IEnumerable<int> NumbersInRow(int y)
    {
        for (var x = 0; x < Grid.Columns; x++)
        {
            var tile = Grid.PieceAt(new(x, y));
            yield return tile ? tile.state.number : 0;
        }
    }

    [Fact]
    public void A_child_scores_far_more_than_a_player_who_presses_arrows_blindly() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "NumberTiles", againstBlindPlayer: "Left and Down five times, then all arrows");

    [Fact]
    public void A_full_board_ends_the_game_and_the_next_one_starts_afresh()
    {
        const int cellCount = 16;
        var blindPlayer = new SimulatedChild(play, delay: 0);
        var playingSeconds = blindPlayer.Play(600, PressRandomArrow, until: () => !Game.IsPlaying);
        Assert.InRange(playingSeconds, 10, 590);
        Assert.Equal(cellCount, TileCount);

        play.Wait(2);
        play.Tap("再玩一次").Wait(0.5f);
        Assert.Equal(0, Game.score);
        Assert.Equal(2, TileCount);

        void PressRandomArrow()
        {
            Button[] arrows = [Game.upButton, Game.downButton, Game.leftButton, Game.rightButton];
            blindPlayer.Tap(play.World.Random.Pick(arrows));
        }
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: new NumberTilesPlayer(play).PressBestArrow, Score: () => BestScore)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 1200,
    };
}
