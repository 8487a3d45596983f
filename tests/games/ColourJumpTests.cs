using Whale.Jumps.ColourJump;

namespace Whale.Tests.Games;

public class ColourJumpTests
{
    /// <summary>A run ends after this many seconds, even if the jellyfish still swims.</summary>
    const float MaxRunSeconds = 120;

    const int RunsPerPlayer = 16;

    /// <summary>The simulated child decides this many times per second.</summary>
    const float LooksPerSecond = 10;

    /// <summary>The jellyfish swims up only if no animal is within this distance above it.</summary>
    const float FreeHeight = 3.1f;

    /// <summary>An animal touches the jellyfish if its horizontal distance is smaller than this.</summary>
    const float TouchDistance = 1.4f;

    readonly Play play = Play.Open(new ColourJumpScene()).Tap("开始");

    /// <summary>Horizontal position of each animal when the child looked last.</summary>
    readonly Dictionary<Node, float> previousX = [];

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: SwimWhenFree, Score: () => Game.score) { IsOver = () => !Game.IsPlaying };

    Manager Game => play.Get<Manager>();
    Player Jellyfish => play.Get<Player>();

    [Fact]
    public void A_child_who_waits_for_a_free_path_gets_much_higher_than_blind_taps()
    {
        var looking = AverageScore(SwimWhenFree);
        var tappingBlindly = AverageScore(child => child.TapBlindly());
        var hammering = AverageScore(child => child.Hammer(Key.Space));
        Assert.InRange(looking, 40, 100);
        Assert.InRange(tappingBlindly, 0, looking / 3);
        Assert.InRange(hammering, 0, looking / 3);
    }

    [Fact]
    public void The_jellyfish_stays_on_the_rock_until_the_first_tap_of_each_run()
    {
        play.Wait(10);
        Assert.True(Game.IsPlaying);
        var heightOnRock = Jellyfish.Node.Position2D.Y;

        PlayRun(child => child.TapBlindly());
        play.Wait(4);
        Assert.Equal(0, Game.score);
        Assert.Equal(heightOnRock, Jellyfish.Node.Position2D.Y);
    }

    [Fact]
    public void The_greatest_height_and_the_sound_setting_are_saved()
    {
        const float previousBest = 5;
        var settings = play.World.Settings;
        settings.Set("HighScore", previousBest);
        var score = PlayRun(SwimWhenFree);
        Assert.Equal(MathF.Max(score, previousBest), settings.GetFloat("HighScore"));

        play.Tap(Key.Escape).Wait(0.5f).Tap("音效：开");
        Assert.Equal(0, play.World.Sound.Volume);
        Assert.Equal(0, settings.GetInt("SoundEnabled", 1));
    }

    [Fact]
    public void A_new_pufferfish_appears_where_it_starts_to_swim()
    {
        play.Get<Spawner>().InitializeObstacles();
        play.Frames(1);
        var fish = play.Get<HorizontalMovement>().Node;
        var firstX = fish.Position2D.X;
        play.Frames(1);
        Assert.Equal(firstX, fish.Position2D.X, 0.1f);
    }

    float AverageScore(Action<SimulatedChild> act) => Enumerable.Range(0, RunsPerPlayer).Average(_ => PlayRun(act));

    /// <summary>Plays one run, starts the next one, and returns the score.</summary>
    float PlayRun(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(MaxRunSeconds, () => act(child), until: () => !Game.IsPlaying);
        var score = Game.score;
        if (Game.IsPlaying) play.Tap(Key.Escape).Wait(0.5f).Tap("开始");
        else play.Wait(2).Tap("再试一次");
        return score;
    }

    /// <summary>Lets the jellyfish swim up if no animal will be in its way.</summary>
    void SwimWhenFree(SimulatedChild child)
    {
        var height = JellyfishHeightAtTap(child);
        var isFree = true;
        // Looks at every animal, even if the path isn't free, because the next look needs all their positions.
        foreach (var collider in play.World.FindAll<Collider>())
        {
            var isAnimal = collider.IsTrigger;
            if (!isAnimal) continue;
            var position = collider.Node.Position2D;
            var velocity = (position.X - previousX.GetValueOrDefault(collider.Node, position.X)) * LooksPerSecond;
            previousX[collider.Node] = position.X;
            var isInWay = position.Y >= height && position.Y <= height + FreeHeight;
            if (isInWay && WillCrossMiddle(position.X, velocity)) isFree = false;
        }
        if (isFree) child.Tap(Key.Space);
    }

    /// <summary>Predicts roughly how high the jellyfish is when the child's tap takes effect.</summary>
    float JellyfishHeightAtTap(SimulatedChild child)
    {
        var height = Jellyfish.Node.Position2D.Y;
        var speed = Jellyfish.Node.Get<Body2D>()!.Velocity.Y;
        var isSinking = speed <= 0;
        if (isSinking) return height + speed * child.Reaction;

        // When the tap takes effect, a rising jellyfish is near its highest point, which is v² / 2g above its current height.
        const float twiceGravity = 9; // while the jellyfish rises
        return height + speed * speed / twiceGravity;
    }

    /// <summary>Whether an animal will be in the middle, where the jellyfish swims, during the two seconds after the tap.</summary>
    static bool WillCrossMiddle(float x, float velocity)
    {
        const float secondsUntilTap = 0.6f; // about the reaction time of a simulated child
        const float endSeconds = 2.6f;
        for (var seconds = secondsUntilTap; seconds < endSeconds; seconds += 0.1f)
        {
            if (MathF.Abs(x + velocity * seconds) <= TouchDistance) return true;
        }
        return false;
    }
}
