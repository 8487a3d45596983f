using Whale.Jumps.FallingFloors;

namespace Whale.Tests.Games;

public class FallingFloorsTests
{
    const float LongestRound = 120;

    readonly Play play = Play.Open(new FallingFloorsScene()).Tap("开始");

    internal GameTrial GameTrial => new(play, WalkOff, () => Game.currentScore) { IsOver = () => !Game.IsPlaying };

    NsGameManager Game => play.Get<NsGameManager>();
    NsPlayer Panda => play.Get<NsPlayer>();
    IEnumerable<NsPlatform> Platforms => play.Get<NsPlatformGenerator>().Platforms;

    [Fact]
    public void A_child_who_walks_towards_the_next_floor_gets_far_and_blind_steps_dont()
    {
        var looking = Enumerable.Range(0, 8).Average(_ => PlayRound(WalkOff));
        var running = Enumerable.Range(0, 8).Average(_ => PlayRound(child => child.Hold(Key.Right)));
        Assert.InRange(looking, 25, 60);
        Assert.InRange(running, 0, 5);
        Assert.InRange(PlayRound(child => child.TapBlindly()), 0, 10);
    }

    [Fact]
    public void The_panda_moves_with_the_floor_on_which_it_stands()
    {
        var floors = play.Get<NsPlatformGenerator>();
        (floors.normal, floors.bouncy, floors.deadly) = (floors.moving, floors.moving, floors.moving);
        play.Tap(Key.Escape).Wait(0.5f).Tap("再试一次").Wait(2);
        floors.Rise();
        var floor = Platforms.First().Node;
        var position = Panda.Node.Position2D - floor.Position2D;
        play.Wait(2);
        Assert.InRange(Vector2.Distance(position, Panda.Node.Position2D - floor.Position2D), 0, 0.1f);
        play.Until(() => !Game.IsPlaying).Wait(2);
        Assert.Contains("最终层数: 0", play.Texts);
    }

    [Fact]
    public void A_bouncy_floor_touched_after_the_fall_doesnt_throw_the_panda_in_the_next_round()
    {
        Panda.Die();
        Panda.Throw(8);
        play.Wait(2).Tap("再试一次").Wait(0.2f);
        Assert.InRange(Panda.Node.Position2D.Y, -1, 0);
    }

    [Fact]
    public void A_held_arrow_is_ignored_after_landing_until_it_is_pressed_again()
    {
        var (key, other) = NextArrow;
        play.Hold(key, true);
        play.Wait(4);
        Assert.Equal((true, 1, false), (Game.IsPlaying, Game.currentScore, IsWalking));
        play.Hold(other, true);
        Assert.True(IsWalking);
        play.Hold(other, false);
        play.Hold(key, false);
        play.Wait(0.1f).Hold(key, true);
        Assert.True(IsWalking);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_panda_keeps_walking_after_a_landing_if_a_finger_leads_it_or_it_bounces(bool isThrown)
    {
        var (key, floors) = (NextArrow.Key, play.Get<NsPlatformGenerator>());
        if (isThrown)
        {
            var next = floors.PlatformBelow(Panda)!.Node;
            floors.bouncy.Instantiate(floors.Node, next.Position);
            next.Destroy();
            play.Hold(key, true);
        }
        else play.Down(new Vector2(key == Key.Right ? 1900 : 20, 540));
        play.Until(() => Panda.figure.IsInAir).Until(() => !Panda.figure.IsInAir);
        Assert.True(IsWalking);
    }

    (Key Key, Key Other) NextArrow => play.Wait(1).Get<GuideHand>().Target.GetInParents<Button>() == Panda.leftButton ? (Key.Left, Key.Right) : (Key.Right, Key.Left);

    bool IsWalking
    {
        get
        {
            var x = Panda.Node.Position2D.X;
            return play.Wait(0.1f).Get<NsPlayer>().Node.Position2D.X != x;
        }
    }

    [Fact]
    public void The_panda_collects_a_coin_as_soon_as_its_ear_touches_it()
    {
        play.Wait(1);
        var coin = Game.coin.Instantiate(Game.Node, Panda.Node.Position + new Vector3(0.85f, 0, 0)).Get<NsCoin>()!;
        var isCollected = false;
        coin.Collected = () => isCollected = true;
        play.Wait(0.1f);
        Assert.True(isCollected);
    }

    [Fact]
    public void A_falling_panda_is_still_visible_when_the_round_ends()
    {
        play.Until(() => !Game.IsPlaying, () =>
        {
            play.Hold(Key.Right, play.World.Time.Frame % 20 > 0);
            play.Frames(1);
        });
        play.Screenshot();
        Assert.InRange(Panda.Node.Position2D.Y, -5, -3);
        play.Wait(2);
        Assert.Contains("再试一次", play.Texts);
    }

    /// <summary>Walks off the current floor, towards the next floor below.</summary>
    void WalkOff(SimulatedChild child)
    {
        var position = Panda.Node.Position2D;
        var next = Platforms.Where(floor => floor is not NsDeadlyPlatform && floor.Node.Position2D.Y > -5 && floor.Node.Position2D.Y < position.Y - 1.5f).MaxBy(floor => floor.Node.Position2D.Y);
        if (!next || Platforms.FirstOrDefault(IsBelowFeet) is not { } here) return;
        var side = MathF.Sign(next.Node.Position2D.X - here.Node.Position2D.X);
        var offset = here.Node.Position2D.X + side * (NsPlatform.Width / 2 + 0.7f) - position.X;
        child.Tap(side > 0 ? Key.Right : Key.Left, MathF.Abs(offset) / NsPlayer.moveSpeed);

        bool IsBelowFeet(NsPlatform floor) => MathF.Abs(floor.Node.Position2D.Y + (NsPlayer.Height + NsPlatform.Thickness) / 2 - position.Y) < 0.2f
            && MathF.Abs(floor.Node.Position2D.X - position.X) < NsPlatform.Width / 2 + 0.4f;
    }

    int PlayRound(Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play);
        child.Play(LongestRound, () => want(child), until: () => !Game.IsPlaying);
        var score = Game.currentScore;
        if (Game.IsPlaying) play.Tap(Key.Escape);
        play.Wait(2).Tap("再试一次");
        return score;
    }
}
