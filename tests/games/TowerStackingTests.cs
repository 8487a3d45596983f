using Whale.TapGames.TowerStacking;

namespace Whale.Tests.Games;

public class TowerStackingTests
{
    readonly Play play = Play.Open(new TowerStackingScene()).Tap("开始");

    BaGameManager Game => play.Get<BaGameManager>();

    [Fact]
    public void A_child_who_looks_builds_several_floors_and_more_than_blind_taps()
    {
        var child = new SimulatedChild(play);
        var guessing = new List<int>();
        for (var round = 0; round < 12; round++)
        {
            child.Play(600, child.TapBlindly, until: () => !Game.IsPlaying);
            guessing.Add(Game.CurrentLevel);
            StartNextRound();
        }

        var player = new TowerStackingPlayer(play);
        child.Play(60, () => player.Place(child));
        var looking = Game.CurrentLevel;
        Assert.InRange(looking, 4, 10);
        Assert.InRange(guessing.Average(), 0, looking / 2f);
    }

    void StartNextRound() => play.Wait(2.5f).Tap("再试一次");

    [Fact]
    public void An_exact_tower_stands_at_sixty_floors_until_a_piece_misses_it()
    {
        BuildExactly(floors: 60);
        Assert.Equal(1, play.World.Settings.GetInt("Achievement_4")); // for fifty floors
    }

    /// <summary>Builds this many exact floors, then lets the tower fall by dropping a piece beside it, and starts the next round.</summary>
    void BuildExactly(int floors)
    {
        var player = new TowerStackingPlayer(play);
        while (Game.CurrentLevel < floors) player.PlaceExactly();
        player.PlaceExactly(offset: -4);
        play.Until(() => !Game.IsPlaying);
        StartNextRound();
    }

    [Fact]
    public void A_floor_that_stands_earns_its_achievement_only_once()
    {
        const string firstFloorPraise = "新手建筑师\n完成第一层建筑";
        var player = new TowerStackingPlayer(play);
        const float besidePillars = 6;
        const float almostBalanced = 2.4f; // The platform tips slowly.
        foreach (var offset in new[] { besidePillars, almostBalanced })
        {
            BuildFirstFloor(offset);
            play.Until(() => !Game.IsPlaying);
            Assert.DoesNotContain(firstFloorPraise, play.Texts);
            StartNextRound();
        }

        BuildFirstFloor();
        Assert.Contains(firstFloorPraise, play.Texts);

        play.Tap(Key.Escape).Tap("开始");
        BuildFirstFloor();
        Assert.DoesNotContain(firstFloorPraise, play.Texts);

        void BuildFirstFloor(float platformOffset = 0)
        {
            player.PlaceExactly();
            player.PlaceExactly();
            player.PlaceExactly(platformOffset);
            play.Wait(2);
        }
    }

    [Fact]
    public void A_tower_with_three_floors_gets_a_rare_animal_in_each_round()
    {
        var player = new TowerStackingPlayer(play);
        for (var round = 0; round < 2; round++)
        {
            BuildFloors(2);
            Assert.False(play.World.FindNode("Rare animal"));
            BuildFloors(3);
            Assert.True(play.World.FindNode("Rare animal"));
            BuildExactly(floors: 3); // lets the tower fall
        }

        void BuildFloors(int floors)
        {
            while (Game.CurrentLevel < floors) player.PlaceExactly();
            play.Wait(2); // until the last platform lies still
        }
    }

    [Fact]
    public void A_hand_that_rests_on_the_button_doesnt_block_taps_beside_it()
    {
        var pieces = play.Get<BaObjectController>();
        play.Touch(1, pieces.dropButton).Wait(3); // This drops the first piece.
        var hasDropped = false;
        pieces.Dropped.Add(_ => hasDropped = true);
        play.Touch(2, Screen.Size / 2);
        Assert.True(hasDropped);
    }

    [Fact]
    public void The_statistics_include_all_rounds()
    {
        BuildExactly(floors: 6);
        BuildExactly(floors: 0);
        BuildExactly(floors: 2);
        var settings = play.World.Settings;
        Assert.Equal(6, settings.GetInt("HighestLevel"));
        Assert.Equal(3, settings.GetInt("TotalGamesPlayed"));
        Assert.Equal(6 + 2, settings.GetInt("TotalLevelsBuilt"));
        Assert.Equal(1, settings.GetInt("Achievement_0")); // for the first floor
        Assert.Equal(0, settings.GetInt("Achievement_4")); // for fifty floors
    }

    [Fact]
    public void The_pieces_of_one_game_are_gone_in_the_next()
    {
        const float secondsToNextPiece = 1.6f;
        play.Wait(0.5f);
        play.Tap(Key.Space).Wait(secondsToNextPiece);
        play.Tap(Key.Space).Wait(secondsToNextPiece);
        play.Tap(Key.Escape).Wait(3); // long enough for another piece, which mustn't appear
        Assert.Empty(Game.Node.Children);

        play.Tap("开始").Wait(1);
        var currentPiece = new TowerStackingPlayer(play).CurrentPiece;
        Assert.Equal(currentPiece, Game.Node.Children.Single());
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: new TowerStackingPlayer(play).Place, Score: () => Game.CurrentLevel)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };
}
