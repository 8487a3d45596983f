namespace Whale.Tests.Games;

/// <summary>Tests that a simulated child makes progress by imitating the guide hand, which shows new players what to do.</summary>
public class GuideHandTests
{
    const float Seconds = 60;

    /// <summary>Reaction time of the simulated child in seconds.</summary>
    const float Delay = 0.1f;

    /// <summary>In this game, a cross doesn't mark a wrong move, but an obstacle that the child has hit.</summary>
    const string GameWithObstacles = "TortoiseHare";

    /// <summary>
    /// Name of a game, score that the child has to reach, eye that sees the guide hand, and whether the child also plays while the
    /// guide hand is hidden.
    /// </summary>
    public static TheoryData<string, float, Eye, bool> Games => new()
    {
        { "BallPlatformer", 1, Eye.Both, true },
        { "BridgeRunner", 20, Eye.Both, true },
        { "ChargeHop", 100, Eye.Both, true },
        { "ColourBall", 100, Eye.Both, true },
        { "FallingFloors", 2, Eye.Both, false },
        { "FruitBoss", 30, Eye.Both, false },
        { "FruitJumper", 12, Eye.Both, false },
        { "GarbageSorting", 5, Eye.Both, true },
        { "GravityTiles", 1, Eye.Both, false },
        { "HeroDash", 400, Eye.Both, true },
        { "HillBike", 50, Eye.Both, true },
        { "NumbersInOrder", 1, Eye.Right, true },
        { "PairElimination", 10, Eye.Both, true },
        { "PlanetDefence", 40, Eye.Both, true },
        { "ProtectCat", 20, Eye.Both, true },
        { "RisingBall", 20, Eye.Both, true },
        { "SlashDots", 1, Eye.Both, false },
        { "StepJumper", 100, Eye.Both, true },
        { "SpeedTunnel", 250, Eye.Both, false },
        { "StopWatch", 1, Eye.Both, false },
        { "StripSwapper", 40, Eye.Both, true },
        { "SupplyDrop", 10, Eye.Both, true },
        { "TortoiseHare", 8, Eye.Right, false },
        { "TwoBalls", 4, Eye.Both, true },
        { "Wolves", 3, Eye.Both, true },
        { "ZigZagTunnel", 3, Eye.Both, false },
    };

    [Theory]
    [MemberData(nameof(Games))]
    public void A_child_who_follows_the_guide_hand_makes_progress(string name, float minGain, Eye expectedEye, bool playsWithoutHand)
    {
        var trial = GameTrial.Open(name);
        var world = trial.Play.World;
        var child = new SimulatedChild(trial.Play, delay: Delay);
        // In a game without a score, the playing time counts.
        var getScore = trial.Score ?? (() => (float)world.Time.Now);
        var firstScore = getScore();
        var hasSeenHand = false;
        var wasLastMoveShown = false; // by the guide hand
        child.Play(Seconds, Act, until: trial.IsOver);

        Assert.True(hasSeenHand, "The guide hand never appeared.");
        Assert.InRange(getScore() - firstScore, minGain, float.PositiveInfinity);

        void Act()
        {
            Assert.False(wasLastMoveShown && IsWrongMoveMarked(), "The guide hand has shown a wrong move.");
            var hand = world.Find<GuideHand>();
            if (hand && hand.Target.IsActiveInTree)
            {
                hasSeenHand = true;
                wasLastMoveShown = true;
                Assert.Equal(expectedEye, hand.Eye);
                if (hand.IsPressing) child.Hold(hand);
            }
            else if (playsWithoutHand)
            {
                wasLastMoveShown = false;
                trial.Act(child);
            }
        }

        bool IsWrongMoveMarked() => name != GameWithObstacles && world.FindAll<Verdict>().Exists(verdict => !verdict.IsCorrect);
    }

    /// <summary>If the guide hand would reveal the answer, it appears only after a few seconds without a touch.</summary>
    [Theory]
    [InlineData("BirdCatch", 10)]
    [InlineData("CannonMonsters", 10)]
    [InlineData("CountFruit", 20)]
    [InlineData("CountingHouse", 20)]
    [InlineData("CrowdedFruit", 10)]
    [InlineData("FallingFruit", 10)]
    [InlineData("FindPictures", 10)]
    [InlineData("FlagSearch", 10)]
    [InlineData("TargetFish", 10)]
    public void An_inactive_child_sees_the_guide_hand_until_the_next_touch(string name, float idleSeconds)
    {
        var play = GameTrial.Open(name).Play;
        var startTime = play.World.Time.Now;
        play.Until(IsHandVisible);
        // The last tap may have been up to a second before startTime. In CountingHouse, the question comes only after some seconds.
        Assert.InRange(play.World.Time.Now - startTime, idleSeconds - 1, idleSeconds + 10);

        play.Wait(3);
        Assert.True(IsHandVisible());

        play.Tap(Vector2.Zero).Wait(2);
        Assert.False(IsHandVisible());

        bool IsHandVisible() => play.World.Find<GuideHand>() is { IsVisible: true } hand && hand.Target.IsActiveInTree;
    }
}
