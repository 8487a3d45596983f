using Whale.TapGames.ProtectCat;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class ProtectCatTests
{
    const float LongestRound = 600;

    readonly Play play = Play.Open(new ProtectCatScene()).Tap("开始");

    internal GameTrial GameTrial => new(play, Protect, () => Game.gameTime) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    xiaomaokongzhiqi Game => play.Get<xiaomaokongzhiqi>();
    Shield Umbrella => play.Get<Shield>();
    List<Obstacle> Fruits => play.World.FindAll<Obstacle>();

    [Fact]
    public void A_child_who_looks_protects_the_cat_much_longer_than_blind_taps()
    {
        var (looking, guessing) = (new List<float>(), new List<float>());
        for (var round = 0; round < 10; round++)
        {
            looking.Add(PlayRound(Protect));
            guessing.Add(PlayRound(child => child.TapBlindly()));
        }
        Assert.InRange(looking.Average(), 60, LongestRound - 1);
        Assert.InRange(guessing.Average(), 4, looking.Average() / 3);
    }

    [Fact]
    public void Waving_the_umbrella_doesnt_protect_the_cat() => Assert.True(BlindPlayerList.IsBeaten("a finger in circles in 1.5 s", "ProtectCat"));

    [Fact]
    public void A_deflected_fruit_flies_up_and_falls_again_beside_the_cat()
    {
        var fruit = Fruits.Single();
        var body = fruit.Node.Get<Body2D>()!;
        LetFirstFall();
        Assert.Equal(5, body.Velocity.Length(), 0.01f);
        play.Wait(1.1f);
        Assert.Equal(-fruit.speed, body.Velocity.Y, 0.01f);
        play.Until(() => !fruit, () => play.Down(Above(Next()?.Position2D.X ?? 0)).Frames(1));
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void The_first_fruit_waits_until_the_child_has_dragged_the_umbrella_below_it()
    {
        play.Tap(Umbrella).Wait(20);
        Assert.Equal((1, 0), (Fruits.Count, Game.gameTime));
        Assert.NotNull(play.World.FindNode("Hand"));
        LetFirstFall();
        Assert.Null(play.World.FindNode("Hand"));
    }

    [Fact]
    public void Only_a_better_score_is_saved_and_nothing_falls_after_a_round()
    {
        play.World.Settings.Set("BestScore", 7);
        play.Wait(3).Tap(Key.Escape).Wait(1);
        Assert.Contains("开始", play.Texts);
        Assert.Empty(Fruits);

        play.Tap("开始");
        LetFirstFall();
        var seconds = (int)PlayRound(_ => { }, goOn: false);
        Assert.Contains($"本局得分: {seconds}秒", play.Texts);
        Assert.Contains($"最高分: {Math.Max(7, seconds)}秒", play.Texts);
        Assert.Equal(Math.Max(7, seconds), play.World.Settings.GetInt("BestScore"));
    }

    [Fact]
    public void A_record_is_saved_even_if_the_child_goes_back_before_it_is_shown()
    {
        LetFirstFall();
        new SimulatedChild(play).Play(LongestRound, () => { }, until: () => !Game.IsPlaying);
        var seconds = (int)Game.gameTime;
        play.Tap(Key.Escape).Wait(3);
        Assert.Equal((true, seconds), (play.Texts.Contains("开始"), play.World.Settings.GetInt("BestScore")));
    }

    void Protect(SimulatedChild child) => child.Hold(Above(Next()?.Position2D.X ?? 0));

    /// <summary>Lets the first fruit fall onto the umbrella.</summary>
    void LetFirstFall()
    {
        var first = Next()!.Get<Body2D>()!;
        play.Down(Above(first.Node.Position2D.X)).Until(() => first.Velocity.Y < 0).Until(() => first.Velocity.Y >= 0).Up();
    }

    /// <summary>Returns the fruit that will hit the cat next.</summary>
    Node? Next() => Fruits.Select(fruit => fruit.Node)
        .Where(fruit => MathF.Abs(fruit.Position2D.X) < 3.6f && fruit.Position2D.Y > Umbrella.Node.Position2D.Y).MinBy(fruit => fruit.Position2D.Y);

    Vector2 Above(float x) => play.World.Pointer.WorldToScreen(new(x, 0, 0));

    float PlayRound(Action<SimulatedChild> want, bool goOn = true)
    {
        var child = new SimulatedChild(play);
        child.Play(LongestRound, () => want(child), until: () => !Game.IsPlaying);
        var seconds = Game.gameTime;
        play.Wait(2);
        if (goOn) play.Tap("再试一次");
        return seconds;
    }
}
