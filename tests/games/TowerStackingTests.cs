using Whale.TapGames.TowerStacking;

namespace Whale.Tests.Games;

public class TowerStackingTests
{
    readonly Play play = Play.Open(new TowerStackingScene()).Tap("开始");

    BaGameManager Game => play.Get<BaGameManager>();

    [Fact]
    public void A_child_who_looks_builds_several_floors_and_more_than_blind_taps()
    {
        var looking = new List<int>();
        var guessing = new List<int>();
        for (var round = 0; round < 3; round++)
        {
            looking.Add(Build(new TowerStackingPlayer(play).Place));
            guessing.Add(Build(child => child.TapBlindly()));
        }
        Assert.InRange(looking.Average(), 4, 30);
        Assert.InRange(guessing.Average(), 0, looking.Average() / 2);
    }

    /// <summary>Builds a tower until it falls, returns its number of floors and starts the next round.</summary>
    int Build(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(600, () => act(child), until: () => !Game.IsPlaying);
        var floors = Game.CurrentLevel;
        play.Wait(2.5f).Tap("再试一次");
        return floors;
    }

    [Fact]
    public void The_statistics_include_all_rounds()
    {
        int[] floors =
        [
            Build(new TowerStackingPlayer(play).Place),
            Build(child => child.TapBlindly()),
            Build(new TowerStackingPlayer(play).Place),
        ];
        var settings = play.World.Settings;
        Assert.Equal(floors.Max(), settings.GetInt("HighestLevel"));
        Assert.Equal(floors.Length, settings.GetInt("TotalGamesPlayed"));
        Assert.Equal(floors.Sum(), settings.GetInt("TotalLevelsBuilt"));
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
