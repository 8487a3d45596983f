using Whale.Jumps.ColourJump;

namespace Whale.Tests.Games;

public class ColourJumpTests
{
    const float LongestRun = 120;

    /// <summary>The jellyfish swims up only if no animal is within this distance above it.</summary>
    const float Ahead = 3.1f;

    readonly Play play = Play.Open(new ColourJumpScene()).Tap("开始");
    readonly Dictionary<Node, float> seen = [];

    internal GameTrial GameTrial => new(play, SwimWhenFree, () => Game.score) { IsOver = () => !Game.IsPlaying };

    Manager Game => play.Get<Manager>();
    Player Jellyfish => play.Get<Player>();

    [Fact]
    public void A_child_who_waits_for_a_free_path_gets_much_higher_than_blind_taps()
    {
        var looking = Enumerable.Range(0, 16).Average(_ => PlayRun(SwimWhenFree));
        var guessing = Enumerable.Range(0, 16).Average(_ => PlayRun(child => child.TapBlindly()));
        Assert.InRange(looking, 40, 100);
        Assert.InRange(guessing, 0, looking / 3);
        Assert.InRange(Enumerable.Range(0, 16).Average(_ => PlayRun(child => child.Hammer(Key.Space))), 0, looking / 3);
    }

    [Fact]
    public void The_jellyfish_stays_on_the_rock_until_the_first_tap_of_each_run()
    {
        play.Wait(10);
        Assert.True(Game.IsPlaying);
        var rock = Jellyfish.Node.Position2D.Y;
        PlayRun(child => child.TapBlindly());
        play.Wait(4);
        Assert.Equal((0, rock), (Game.score, Jellyfish.Node.Position2D.Y));
    }

    [Fact]
    public void The_greatest_height_and_the_sound_setting_are_saved()
    {
        var settings = play.World.Settings;
        settings.Set("HighScore", 5);
        var score = PlayRun(SwimWhenFree);
        Assert.Equal(MathF.Max(score, 5), settings.GetFloat("HighScore"));

        play.Tap(Key.Escape).Wait(0.5f).Tap("音效：开");
        Assert.Equal(0, play.World.Sound.Volume);
        Assert.Equal(0, settings.GetInt("SoundEnabled", 1));
    }

    /// <summary>Lets the jellyfish swim up if no animal will be in its way.</summary>
    void SwimWhenFree(SimulatedChild child)
    {
        var speed = Jellyfish.Node.Get<Body2D>()!.Velocity.Y;
        var height = Jellyfish.Node.Position2D.Y + speed * (speed > 0 ? speed / 9 : child.Reaction);
        var isFree = true;
        foreach (var animal in play.World.FindAll<Collider>().Where(collider => collider.IsTrigger))
        {
            var position = animal.Node.Position2D;
            var velocity = (position.X - seen.GetValueOrDefault(animal.Node, position.X)) * 10;
            seen[animal.Node] = position.X;
            if (position.Y < height || position.Y > height + Ahead) continue;
            for (var after = 0.6f; after < 2.6f; after += 0.1f) isFree &= MathF.Abs(position.X + velocity * after) > 1.4f;
        }
        if (isFree) child.Tap(Key.Space);
    }

    float PlayRun(Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play);
        child.Play(LongestRun, () => want(child), until: () => !Game.IsPlaying);
        var score = Game.score;
        if (Game.IsPlaying) play.Tap(Key.Escape).Wait(0.5f).Tap("开始");
        else play.Wait(2).Tap("再试一次");
        return score;
    }
}
