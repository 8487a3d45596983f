using Whale.TapGames.FrogTongue;

namespace Whale.Tests.Games;

public class FrogTongueTests
{
    static readonly Vector2 Water = new(600, 300);

    readonly Play play = Play.Open(new FrogTongueScene());

    zhcUIManager Screens => play.The<zhcUIManager>();
    List<zhcInsect> Insects => play.World.FindAll<zhcInsect>();
    List<zhcTongue> Tongues => play.World.FindAll<zhcTongue>();

    /// <summary>Once the bomb is caught, which costs a point, and once it is left alone.</summary>
    [Fact]
    public void Each_wave_has_one_insect_more_and_the_last_one_a_bomb_that_costs_a_point()
    {
        play.Tap("开始").Wait(0.5f);
        for (var wave = 1; wave <= 7; wave++)
        {
            var insects = Math.Min(wave, 6);
            Assert.Equal((insects, wave < 6 ? 0 : 1), (Insects.Count(one => !one.IsBomb), Insects.Count(one => one.IsBomb)));
            Assert.All(Insects, one => Assert.Equal(4, one.Node.Position2D.Length(), 0.01f));
            if (wave == 6) Catch(isBomb: true);
            while (insects-- > 0) Catch(isBomb: false);
            Assert.Empty(Insects);
            play.Wait(0.5f);
        }
        Assert.Equal("26", Screens.scoreText!.Text);
        Assert.Empty(play.Errors);
    }

    [Fact]
    public void A_tongue_that_meets_nothing_comes_back_empty_while_the_next_one_is_out()
    {
        play.Tap("开始").Wait(1.5f).Tap(Water).Wait(0.3f).Tap(Water);
        Assert.Equal(2, Tongues.Count);
        play.Wait(0.15f);
        Assert.Equal(5, Tongues[0].Node.LocalScale.Y, 0.4f);
        play.Wait(0.55f);
        Assert.Single(Tongues);
        play.Wait(0.4f);
        Assert.Equal((0, 1), (Tongues.Count, Insects.Count));
    }

    [Fact]
    public void No_wave_comes_after_the_end()
    {
        play.Tap("开始").Wait(0.5f);
        Catch(isBomb: false);
        play.Tap(Screens.endButton!).Wait(2);
        Assert.Contains("开始", play.Texts);
        Assert.Empty(Insects);
        play.Tap("开始").Wait(1);
        Assert.Equal(("0", 1), (Screens.scoreText!.Text, Insects.Count));
    }

    /// <summary>Waits until the frog looks at one, taps the water, and waits until the tongue is back.</summary>
    void Catch(bool isBomb)
    {
        while (!Insects.Exists(one => one.IsBomb == isBomb && IsBeforeFrog(one))) play.Frames(1);
        play.Tap(Water);
        while (Tongues.Count > 0) play.Frames(1);
    }

    bool IsBeforeFrog(zhcInsect insect)
    {
        var ahead = Angles.Direction(play.The<zhcFrog>().Node.Angle + 90);
        return Vector2.Dot(ahead, Vector2.Normalize(insect.Node.Position2D)) > 0.998f;
    }
}
