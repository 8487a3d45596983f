namespace Whale.Tests.Games;

/// <summary>Tests that a simulated child makes progress by imitating the guide hand, which shows new players what to do.</summary>
public class GuideHandTests
{
    const float SecondsToPlay = 60;

    /// <summary>In this game, a cross doesn't mark a wrong move, but an obstacle that the child has hit.</summary>
    const string GameWithObstacles = "TortoiseHare";

    /// <summary>Expected effect of a game's guide hand on a child who follows it.</summary>
    /// <param name="MinGain">
    /// Points that the child has to gain, about half of what they usually reach. In a game without a score, seconds that the round has to
    /// last.
    /// </param>
    /// <param name="Eye">The eye that sees the hand through red and blue glasses.</param>
    /// <param name="PlaysAlone">Whether the child plays on while the hand is hidden. Otherwise the child waits for the hand.</param>
    /// <param name="Children">Number of children whose mean gain counts. In some games, a single child can lose early by bad luck.</param>
    sealed record Guide(float MinGain, Eye Eye = Eye.Both, bool PlaysAlone = true, int Children = 1);

    static readonly Dictionary<string, Guide> Guides = new()
    {
        ["BallPlatformer"] = new(MinGain: 1),
        ["BrickBreaker"] = new(MinGain: 400, PlaysAlone: false),
        ["BridgeRunner"] = new(MinGain: 20),
        ["CarPark"] = new(MinGain: 1, PlaysAlone: false),
        ["ChargeHop"] = new(MinGain: 100),
        ["ColourBall"] = new(MinGain: 80, PlaysAlone: false),
        ["CubeChain"] = new(MinGain: 1, PlaysAlone: false),
        ["FallingBlocks"] = new(MinGain: 300, PlaysAlone: false),
        ["FallingFloors"] = new(MinGain: 2, PlaysAlone: false),
        ["FrogTongue"] = new(MinGain: 3, PlaysAlone: false),
        ["FruitBoss"] = new(MinGain: 30, PlaysAlone: false),
        ["FruitJumper"] = new(MinGain: 12, PlaysAlone: false, Children: 20),
        ["GarbageSorting"] = new(MinGain: 5, Children: 20),
        ["GravityTiles"] = new(MinGain: 1, PlaysAlone: false),
        ["HeroDash"] = new(MinGain: 400),
        ["HillBike"] = new(MinGain: 50),
        ["LaneCar"] = new(MinGain: 20, PlaysAlone: false, Children: 20),
        ["NumbersInOrder"] = new(MinGain: 1, Eye.Right),
        ["PairElimination"] = new(MinGain: 10),
        ["PlanetDefence"] = new(MinGain: 40),
        ["ProtectCat"] = new(MinGain: 20),
        ["RisingBall"] = new(MinGain: 20),
        ["SlashDots"] = new(MinGain: 1, PlaysAlone: false),
        ["StepJumper"] = new(MinGain: 100),
        ["SpecialMatch"] = new(MinGain: 60, PlaysAlone: false),
        ["SpeedTunnel"] = new(MinGain: 250, PlaysAlone: false),
        ["StopWatch"] = new(MinGain: 1, PlaysAlone: false),
        ["StripSwapper"] = new(MinGain: 40),
        ["SupplyDrop"] = new(MinGain: 10),
        ["TortoiseHare"] = new(MinGain: 8, Eye.Right, PlaysAlone: false),
        ["TrunkRunner"] = new(MinGain: 40),
        ["TwoBalls"] = new(MinGain: 4, PlaysAlone: false),
        ["Wolves"] = new(MinGain: 3),
        ["ZigZagTunnel"] = new(MinGain: 3, PlaysAlone: false),
    };

    public static TheoryData<string> GuidedGames => [.. Guides.Keys];

    [Theory]
    [MemberData(nameof(GuidedGames))]
    public void A_child_who_follows_the_guide_hand_makes_progress(string game)
    {
        var guide = Guides[game];
        List<HandFollower> children = [.. Enumerable.Range(0, guide.Children).Select(OpenGame)];
        var gain = children.Average(child => child.Play(SecondsToPlay));
        Assert.True(gain >= guide.MinGain, $"A child who follows the guide hand for {SecondsToPlay} s gains only {gain} points.");
        Assert.Equal([guide.Eye], children.SelectMany(child => child.EyesThatSawHand).Distinct());
        if (game != GameWithObstacles) Assert.False(children.Exists(child => child.WasMisled), "The guide hand has shown a wrong move.");

        HandFollower OpenGame(int seed)
        {
            var trial = Play.WithSeed(seed, () => GameTrial.Open(game));
            return new(trial, guide.PlaysAlone);
        }
    }

    /// <summary>If the guide hand would reveal the answer, it appears only after a few seconds without a touch.</summary>
    [Theory]
    [InlineData("BlockShooter", 10)]
    [InlineData("CannonMonsters", 10)]
    [InlineData("CountFruit", 20)]
    [InlineData("CountingHouse", 20)]
    [InlineData("CrowdedFruit", 10)]
    [InlineData("FallingFruit", 10)]
    [InlineData("FindPictures", 10)]
    [InlineData("FlagSearch", 10)]
    [InlineData("TargetFish", 10)]
    public void An_inactive_child_sees_the_guide_hand_until_the_next_touch(string game, float idleSeconds)
    {
        var play = GameTrial.Open(game).Play;
        var startTime = play.World.Time.Now;
        play.Until(IsHandVisible);
        var secondsUntilHand = play.World.Time.Now - startTime;
        const float secondsSinceLastTap = 1; // at most, when the test begins to count
        const float secondsToQuestion = 12; // at most. In CountingHouse, the child watches for some seconds first.
        Assert.InRange(secondsUntilHand, idleSeconds - secondsSinceLastTap, idleSeconds + secondsToQuestion);

        play.Wait(3);
        Assert.True(IsHandVisible());

        play.Tap(Vector2.Zero).Wait(2);
        Assert.False(IsHandVisible());

        bool IsHandVisible() => play.World.Find<GuideHand>() is { IsVisible: true } hand && hand.Target.IsActiveInTree;
    }
}
