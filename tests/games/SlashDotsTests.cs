using Whale.Jumps.SlashDots;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class SlashDotsTests
{
    /// <summary>Settings key of the highest level that the child may play.</summary>
    const string UnlockedLevelKey = "LEVEL";

    /// <summary>Settings key of the level that the child has played last. The next round begins there.</summary>
    const string LastLevelKey = "LEVEL_PLAYED";

    /// <summary>Seconds that the kitten needs from the melon to the ring.</summary>
    const float JumpSeconds = 0.15f;

    /// <summary>Seconds from the start of a try until the ring has grown, and the kitten can touch fruits and thorns.</summary>
    const float SecondsToFullRing = 2.5f;

    readonly Play play = Play.Open(new SlashDotsScene());

    GameManager Game => play.Get<GameManager>();
    List<DotManager> Dots => play.World.FindAll<DotManager>();
    List<DotManager> Thorns => Dots.FindAll(dot => dot.isBlack);

    int LastLevel
    {
        get => play.World.Settings.GetInt(LastLevelKey, 1);
        set => play.World.Settings.Set(LastLevelKey, value);
    }

    [Fact]
    public void A_child_who_looks_wins_levels_much_faster_than_blind_taps()
    {
        // The first levels, and some later ones with many more fruits and thorns.
        int[] levels = [1, 2, 3, 6, 12, 14, 20, 39, 44, 120];
        var secondsLooking = 0f;
        var secondsBlind = 0f;
        foreach (var level in levels)
        {
            secondsLooking += SecondsToWin(level, new SlashDotsPlayer(play).SlashAhead);
            secondsBlind += SecondsToWin(level, child => child.TapBlindly());
        }
        Assert.InRange(secondsLooking, 0, 400);
        Assert.InRange(secondsLooking, 0, secondsBlind / 2);
    }

    float SecondsToWin(int level, Action<SimulatedChild> act)
    {
        LastLevel = level;
        play.World.Settings.Set(UnlockedLevelKey, level);
        play.Tap("开始");
        var child = new SimulatedChild(play);
        var seconds = child.Play(120, () => act(child), until: () => LastLevel > level);
        play.Tap(Key.Escape);
        return seconds;
    }

    [Theory]
    [InlineData("Space hammered")]
    [InlineData("Space held 2.5 s, free 0.3 s")]
    public void A_child_who_looks_gets_much_further_than_blind_slashes(string blindPlayer) =>
        BlindPlayerList.PlayAndAssertChildWins(game: "SlashDots", blindPlayer);

    [Fact]
    public void Leaving_during_slow_motion_restores_the_normal_speed()
    {
        // In the first level, time slows down as soon as the guide hand shows that the child should tap.
        play.Tap("开始").Until(() => play.World.Time.Scale < 1);
        Game.LeaveRound();
        play.Wait(1).Tap("开始").Wait(1);
        Assert.Equal(1, play.World.Time.Scale);
    }

    [Fact]
    public void After_a_thorn_the_music_runs_backwards_until_the_child_leaves_the_round()
    {
        LastLevel = 12;
        play.Tap("开始").Wait(SecondsToFullRing);
        Game.GameOverLogic(Thorns[0]); // as if the kitten had touched this thorn
        play.Wait(0.5f);
        Assert.InRange(Game.music.Pitch, -1, -0.5f);

        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Equal(1, Game.music.Pitch);
    }

    [Theory]
    [InlineData(1, false)] // Only the first level has a guide hand.
    [InlineData(5, true)]
    public void An_inactive_child_sees_the_demo_again_if_no_guide_hand_helps(int level, bool isDemoExpected)
    {
        LastLevel = level;
        play.Tap("开始").Wait(10);
        var isDemoVisible = play.World.Find<Demo>() != null;
        Assert.Equal(isDemoExpected, isDemoVisible);
    }

    [Fact]
    public void Every_level_has_fruits_and_every_later_level_has_thorns()
    {
        for (var level = 1; level <= Level.maxLevel; level++)
        {
            var dots = DotsOf(level);
            var thornCount = dots.Count(dot => dot.isBlack);
            var fruitCount = dots.Count - thornCount;
            var hasFewDots = level < 12; // five fruits and thorns at most, instead of ten or more
            var minFruitCount = hasFewDots ? 1 : 4;
            Assert.True(fruitCount >= minFruitCount, $"Level {level} has {fruitCount} fruits.");
            if (level > 1) Assert.True(thornCount > 0, $"Level {level} has no thorn.");
        }
    }

    [Fact]
    public void All_fruits_and_thorns_are_large_and_far_enough_apart()
    {
        for (var level = 1; level <= Level.maxLevel; level++)
        {
            var dots = DotsOf(level);
            foreach (var dot in dots)
            {
                Assert.True(dot.Size >= 1.75f, $"Level {level} has a dot whose size is only {dot.Size}.");
                var otherDots = dots.Where(other => other.Position != dot.Position);
                Assert.DoesNotContain(otherDots, other => IsTooClose(dot, other));
            }
        }

        static bool IsTooClose(Dot dot, Dot other)
        {
            var areOfSameKind = dot.isBlack == other.isBlack;
            var minDistance = areOfSameKind ? 1.7f : 3;
            return Vector2.Distance(other.Position, dot.Position) < minDistance;
        }
    }

    /// <summary>Returns the fruits and thorns of a level, as a child sees them who hasn't failed there.</summary>
    static List<Dot> DotsOf(int level) => new Level(level).Dots(new Dice(seed: level), failures: 0);

    [Fact]
    public void A_saved_level_beyond_the_last_one_opens_the_last_one()
    {
        LastLevel = 5000;
        play.Tap("开始");
        Assert.Contains("Level 1200 / 1200", play.Texts);
    }

    [Fact]
    public void A_thorn_ends_the_try_and_repeated_failures_reduce_the_thorns()
    {
        LastLevel = 12;
        play.Tap("开始");
        int[] thornsInEachTry = [4, 4, 3];
        foreach (var thornCount in thornsInEachTry)
        {
            Assert.Equal(thornCount, Thorns.Count);
            play.Wait(SecondsToFullRing);
            Game.GameOverLogic(Thorns[0]); // as if the kitten had touched this thorn
            // This tap has no effect, because the try is over.
            play.Tap(Key.Space).Wait(3);
        }
        Assert.True(Game.IsPlaying);

        play.Tap(Key.Escape).Wait(5); // long enough for another try, which mustn't begin
        Assert.False(Game.IsPlaying);
        Assert.Empty(Dots);
    }

    [Fact]
    public void Even_the_shortest_touch_sends_the_kitten_out_to_the_ring()
    {
        play.Tap("开始").Wait(1);
        play.Tap(Key.Space).Until(() => Game.player.LocalPosition2D.Y > Level.RingRadius - 0.01f);
    }

    [Fact]
    public void A_tap_on_the_way_back_doesnt_send_the_kitten_out_again()
    {
        play.Tap("开始").Wait(1);
        var heightOnMelon = Game.player.LocalPosition2D.Y;
        play.Tap(Key.Space).Wait(JumpSeconds * 1.4f); // The kitten is on its way back.
        play.Tap(Key.Space).Wait(JumpSeconds);
        Assert.Equal(heightOnMelon, Game.player.LocalPosition2D.Y, 0.01f);
    }

    [Fact]
    public void A_slashed_fruit_falls_from_its_position_while_the_ring_keeps_turning()
    {
        play.Tap("开始").Wait(SecondsToFullRing);
        var fruit = Dots[0];
        var fruitPosition = fruit.Node.Position2D;
        Game.GameOverLogic(fruit); // Despite its name, this method also slashes fruits.
        TurnRingBy(90);
        play.Wait(0.2f);

        var halves = play.World.SceneRoot.Children.Where(node => node.Name == "Half");
        Assert.All(halves, half => Assert.InRange(Vector2.Distance(half.Position2D, fruitPosition), 0, 1));

        void TurnRingBy(float degrees)
        {
            Game.obstaclesParent.StopTweens();
            Game.obstaclesParent.LocalAngle += degrees;
        }
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Tap("开始");
        return new(play, Act: new SlashDotsPlayer(play).SlashAhead, Score: () => play.World.Settings.GetInt(UnlockedLevelKey, 1))
        {
            Seconds = 300,
        };
    }
}
