using Whale.PlacementPuzzles.CubeChain;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CubeChainTests
{
    /// <summary>
    /// When the marker has been on a wrong cell for this time, a tap adds the cube there. An earlier tap may be meant for the previous
    /// cell.
    /// </summary>
    const float SecondsUntilTapIsDeliberate = 1.4f;

    readonly Play play = Play.Open(new CubeChainScene()).Tap("开始").Wait(0.5f);
    readonly CubeChainPlayer player;

    public CubeChainTests() => player = new(play);

    GameController Game => play.Get<GameController>();

    [Fact]
    public void A_child_who_waits_for_the_right_side_wins_all_levels()
    {
        var child = new SimulatedChild(play);
        play.Wait(1);
        for (var level = 1; level <= CubeMap.Count; level++)
        {
            Assert.Contains($"Level {level}", play.Texts);
            var seconds = child.Play(150, () => player.Grow(child), until: () => Game.levels.IsWon(level));
            Assert.InRange(seconds, 3, 60);
            play.Wait(2); // until the list of levels has opened
            Assert.False(Game.gamePanel.IsOpen());
            play.Tap($"Level {Game.levels.Next}").Wait(0.5f);
        }
    }

    [Fact]
    public void Taps_twice_per_second_dont_win_a_level_with_thorns()
    {
        const int levelWithThorns = 4;
        Game.levels.Play(levelWithThorns);
        var child = new SimulatedChild(play);
        child.Play(60, () =>
        {
            var isTimeToTap = play.World.Time.Frame % 30 == 0;
            if (isTimeToTap) play.Tap(Key.Space);
        });
        Assert.False(Game.levels.IsWon(levelWithThorns));
    }

    [Fact]
    public void Taps_without_looking_win_few_levels() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "CubeChain", againstBlindPlayer: "taps anywhere every 0.8 s");

    [Fact]
    public void A_caterpillar_that_can_no_longer_reach_the_star_begins_again()
    {
        play.Wait(1);
        var firstHead = Game.Head;
        // The caterpillar curls up in the upper left corner. One cell there is still free.
        Grow(Cell.Right);
        Grow(Cell.Up, SecondsUntilTapIsDeliberate);
        Assert.True(Game.IsPlaying);
        Grow(Cell.Left, SecondsUntilTapIsDeliberate);
        Assert.False(Game.IsPlaying);
        play.Wait(4);
        Assert.True(Game.IsPlaying);
        Assert.Equal(firstHead, Game.Head);
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(1.2f)] // The youngest children react this slowly.
    public void A_tap_that_comes_after_the_marker_has_left_the_right_cell_still_adds_the_cube_there(float secondsLate)
    {
        // The star is at the top right.
        var rightCell = Game.Head + Cell.Right;
        var wrongCell = Game.Head + Cell.Down;
        var lastMarker = Game.Marker;
        play.Until(() => lastMarker == rightCell && Game.Marker == wrongCell, act: () =>
        {
            lastMarker = Game.Marker;
            play.Frames(1);
        });
        play.Wait(secondsLate).Tap(Key.Space);
        Assert.Equal(rightCell, Game.Head);
    }

    [Fact]
    public void A_slow_double_tap_on_the_button_of_a_level_adds_no_cube()
    {
        Game.LeaveRound();
        play.Wait(0.5f);
        var button = play.World.Viewport.ScreenPositionOf(play.Get("Level 1"));
        play.Tap(button);
        var head = Game.Head;
        play.Wait(0.5f).Tap(button);
        Assert.Equal(head, Game.Head);
    }

    [Fact]
    public void With_fullArrowControl_taps_add_no_cube_until_the_markers_next_regular_hop()
    {
        Game.fullArrowControl = true;
        Grow(Cell.Right); // taps 0.5 s after the marker has moved, and so 1 s before its next hop
        var head = Game.Head;
        play.Wait(0.8f).Tap(Key.Space);
        Assert.Equal(head, Game.Head);
        Assert.False(Game.cubeToPlace.IsActive);

        play.Wait(0.5f);
        Assert.True(Game.cubeToPlace.IsActive);
        Assert.True(Game.Marker.IsBeside(head));
    }

    /// <param name="secondsAfterMove">Seconds from the marker's move to this cell until the tap.</param>
    void Grow(Cell direction, float secondsAfterMove = 0.5f)
    {
        const float pause = 0.8f; // After each new cube, taps are ignored for 0.75 s.
        var nextHead = Game.Head + direction;
        play.Wait(pause);
        play.Until(() => Game.Marker != nextHead).Until(() => Game.Marker == nextHead);
        play.Wait(secondsAfterMove).Tap(Key.Space);
        Assert.Equal(nextHead, Game.Head);
    }

    [Fact]
    public void The_camera_follows_the_head_but_shows_the_whole_map()
    {
        for (var level = 1; level <= CubeMap.Count; level++)
        {
            Game.levels.Play(level);
            var map = CubeMap.Load(level);
            var mapXWithHeadOnLeft = MapXAfterFollowing(headX: 0, map);
            var mapXWithHeadOnRight = MapXAfterFollowing(headX: map.Width - 1, map);
            // If the camera moves to the right, the map moves to the left on the screen.
            Assert.True(mapXWithHeadOnRight < mapXWithHeadOnLeft - 50);
        }

        // Returns where the middle of the map is on the screen.
        float MapXAfterFollowing(float headX, CubeMap map)
        {
            const int mostTouchedCubes = 3; // brings the camera as near as possible
            Game.view.target = new(headX, 0, mostTouchedCubes);
            play.Wait(1);
            var leftEdge = play.World.Viewport.WorldToScreen(new(-0.5f, 0, 0));
            var rightEdge = play.World.Viewport.WorldToScreen(new(map.Width - 0.5f, 0, 0));
            Assert.InRange(leftEdge.X, 0, Screen.Size.X);
            Assert.InRange(rightEdge.X, 0, Screen.Size.X);
            return (leftEdge.X + rightEdge.X) / 2;
        }
    }

    [Fact]
    public void The_back_key_leads_to_the_list_of_levels()
    {
        Game.levels.Play(4);
        play.Wait(1).Tap(Key.Escape).Wait(5);
        Assert.Contains("1", play.Texts); // in the list of levels
        Assert.False(Game.IsPlaying);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Wait(1), Act: player.Grow, Score: () => Game.levels.Next) { Seconds = 300 };
}
