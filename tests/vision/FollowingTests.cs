using Whale.Vision.CiliarySweep;
using Whale.Vision.EyeMusclePath;
using Whale.Vision.Following;
using Whale.Vision.PursuitSquare;
using Whale.Vision.ZongheJirouXunlian;

namespace Whale.Tests.Vision;

/// <summary>Tests all exercises in which the child follows a ball with their eyes.</summary>
public class FollowingTests
{
    const string Rest = "真棒！休息一下";
    const string Start = "开始训练";

    public static TheoryData<Type> Scenes => [typeof(EyeMusclePathScene), typeof(ZongheJirouXunlianScene), typeof(CiliarySweepScene)];

    [Theory]
    [MemberData(nameof(Scenes))]
    public void A_minute_of_training_alternates_with_half_a_minute_of_rest(Type scene)
    {
        var play = Open(scene).Wait(10);
        Assert.False(IsMoving(play));
        play.Tap(Start).Wait(59.8f);
        Assert.True(IsMoving(play));
        for (var round = 0; round < 2; round++)
        {
            play.Wait(0.4f);
            Assert.Contains(Rest, play.Texts);
            Assert.False(IsMoving(play));
            play.Wait(29.6f);
            Assert.Contains(Rest, play.Texts);
            play.Wait(0.4f);
            Assert.True(IsMoving(play));
            play.Wait(59.6f);
            Assert.DoesNotContain(Rest, play.Texts);
        }
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    public void Another_window_in_front_pauses_a_training_and_a_rest(Type scene)
    {
        var play = Open(scene).Tap(Start).Wait(50);
        play.World.Focus(false);
        Assert.False(IsMoving(play));
        play.Wait(20);
        play.World.Focus(true);
        Assert.True(IsMoving(play));
        play.Wait(10.2f);
        Assert.Contains(Rest, play.Texts);
        play.World.Focus(false);
        play.Wait(60);
        Assert.Contains(Rest, play.Texts);
        play.World.Focus(true);
        play.Wait(30);
        Assert.True(IsMoving(play));
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    [InlineData(typeof(PursuitSquareScene))]
    public void The_back_key_leads_to_the_first_page(Type scene)
    {
        var play = Open(scene).Tap(Start).Wait(5).Tap(Key.Escape);
        Assert.Contains(Start, play.Texts);
        play.Wait(70);
        Assert.Contains(Start, play.Texts);
        play.Tap(Start).Wait(61).Tap(Key.Escape).Wait(1);
        Assert.Contains(Start, play.Texts);
        Assert.DoesNotContain(Rest, play.Texts);
    }

    static Play Open(Type scene) => Play.Open((Scene)Activator.CreateInstance(scene)!);

    static bool IsMoving(Play play)
    {
        var ball = play.Get<MovingBall>().Node;
        var before = ball.Position;
        play.Frames(1);
        return ball.Position != before;
    }
}
