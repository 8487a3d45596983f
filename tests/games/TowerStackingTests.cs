using Whale.TapGames.TowerStacking;

namespace Whale.Tests.Games;

public class TowerStackingTests
{
    const int PiecesPerFloor = 3;

    /// <summary>Distance from the middle of a floor to each of its pillars.</summary>
    const float PillarDistance = 1.6f;

    /// <summary>Horizontal distance to its goal at which the child drops a piece.</summary>
    const float Tolerance = 0.3f;

    /// <summary>The child looks at the screen this often.</summary>
    const float SecondsBetweenLooks = 0.1f;

    readonly Play play = Play.Open(new TowerStackingScene()).Tap("开始");

    /// <summary>Horizontal position of the current piece when the child last looked. NaN if there was no piece.</summary>
    float lastX;

    BaGameManager Game => play.Get<BaGameManager>();

    /// <summary>The piece that slides above the tower, or null. Only this piece has a line that shows its way down.</summary>
    Node? CurrentPiece => Game.Node.Children.FirstOrDefault(piece => piece.FindChild("Way down"));

    [Fact]
    public void A_child_who_looks_builds_several_floors_and_more_than_blind_taps()
    {
        var looking = new List<int>();
        var guessing = new List<int>();
        for (var round = 0; round < 3; round++)
        {
            looking.Add(Build(Place));
            guessing.Add(Build(child => child.TapBlindly()));
        }
        Assert.InRange(looking.Average(), 4, 30);
        Assert.InRange(guessing.Average(), 0, looking.Average() / 2);

        // The statistics include all rounds.
        var floors = looking.Concat(guessing).ToList();
        var settings = play.World.Settings;
        Assert.Equal(floors.Max(), settings.GetInt("HighestLevel"));
        Assert.Equal(floors.Count, settings.GetInt("TotalGamesPlayed"));
        Assert.Equal(floors.Sum(), settings.GetInt("TotalLevelsBuilt"));
        Assert.Equal(1, settings.GetInt("Achievement_0")); // for the first floor
        Assert.Equal(0, settings.GetInt("Achievement_4")); // for fifty floors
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
    public void The_pieces_of_one_game_are_gone_in_the_next()
    {
        const float secondsToNextPiece = 1.6f;
        play.Wait(0.5f);
        play.Tap(Key.Space).Wait(secondsToNextPiece);
        play.Tap(Key.Space).Wait(secondsToNextPiece);
        play.Tap(Key.Escape).Wait(3); // long enough for another piece, which mustn't appear
        Assert.Empty(Game.Node.Children);

        play.Tap("开始").Wait(1);
        Assert.Equal(CurrentPiece, Game.Node.Children.Single());
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play, Act: Place, Score: () => Game.CurrentLevel) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    /// <summary>Builds each floor from two pillars and a platform.</summary>
    void Place(SimulatedChild child)
    {
        var piece = CurrentPiece;
        if (!piece)
        {
            lastX = float.NaN;
            return;
        }

        var x = piece.Position2D.X;
        // NaN when the child sees a piece for the first time. Then the child doesn't tap, because no comparison with NaN is true.
        var speed = (x - lastX) / SecondsBetweenLooks;
        lastX = x;
        var xAfterReaction = x + speed * child.Reaction;
        var distance = MathF.Abs(xAfterReaction - GoalX(piece));
        if (distance < Tolerance) child.Tap(Key.Space);
    }

    /// <summary>Returns the horizontal position at which the child wants to drop a piece.</summary>
    float GoalX(Node piece)
    {
        var droppedPieces = Game.Node.Children.Where(other => other != piece).ToList();
        var pillarCount = droppedPieces.Count % PiecesPerFloor;
        if (pillarCount == 2) return (droppedPieces[^1].Position2D.X + droppedPieces[^2].Position2D.X) / 2;

        var platformBelow = droppedPieces.LastOrDefault(other => other.Name == "Platform");
        var towerX = platformBelow ? platformBelow.Position2D.X : 0;
        return pillarCount == 0 ? towerX - PillarDistance : towerX + PillarDistance;
    }
}
