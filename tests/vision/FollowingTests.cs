using Whale.Vision.CiliarySweep;
using Whale.Vision.EyeMusclePath;
using Whale.Vision.Following;
using Whale.Vision.PursuitSquare;
using Whale.Vision.ZongheJirouXunlian;

namespace Whale.Tests.Vision;

/// <summary>Tests all exercises in which the child follows a ball with their eyes.</summary>
public class FollowingTests
{
    const float TrainingSeconds = 60;
    const float RestSeconds = 30;

    /// <summary>The tests look this many seconds before and after each change.</summary>
    const float Margin = 0.2f;

    const string RestTitle = "真棒！休息一下";
    const string StartText = "开始训练";

    public static TheoryData<Type> Scenes => [typeof(EyeMusclePathScene), typeof(ZongheJirouXunlianScene), typeof(CiliarySweepScene)];

    [Theory]
    [MemberData(nameof(Scenes))]
    public void A_minute_of_training_alternates_with_half_a_minute_of_rest(Type scene)
    {
        var play = Open(scene).Wait(10);
        Assert.False(IsMoving(play));

        play.Tap(StartText).Wait(TrainingSeconds - Margin);
        Assert.True(IsMoving(play));
        for (var round = 0; round < 2; round++)
        {
            play.Wait(2 * Margin);
            Assert.Contains(RestTitle, play.Texts);
            Assert.False(IsMoving(play));
            play.Wait(RestSeconds - 2 * Margin);
            Assert.Contains(RestTitle, play.Texts);

            play.Wait(2 * Margin);
            Assert.True(IsMoving(play));
            play.Wait(TrainingSeconds - 2 * Margin);
            Assert.DoesNotContain(RestTitle, play.Texts);
        }
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    public void Another_window_in_front_pauses_a_training_and_a_rest(Type scene)
    {
        var play = Open(scene).Tap(StartText).Wait(TrainingSeconds - 10);
        play.World.ReportFocus(false);
        Assert.False(IsMoving(play));
        play.Wait(20);
        play.World.ReportFocus(true);
        Assert.True(IsMoving(play));

        play.Wait(10 + Margin);
        Assert.Contains(RestTitle, play.Texts);
        play.World.ReportFocus(false);
        play.Wait(2 * RestSeconds);
        Assert.Contains(RestTitle, play.Texts);
        play.World.ReportFocus(true);
        play.Wait(RestSeconds);
        Assert.True(IsMoving(play));
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    [InlineData(typeof(PursuitSquareScene))] // This scene has other times and no `MovingBall`, so the PursuitSquareTests check the rest.
    public void The_back_key_leads_to_the_first_page(Type scene)
    {
        // During a training
        var play = Open(scene).Tap(StartText).Wait(5).Tap(Key.Escape);
        Assert.Contains(StartText, play.Texts);
        play.Wait(TrainingSeconds + 10);
        Assert.Contains(StartText, play.Texts);

        // During a rest
        play.Tap(StartText).Wait(TrainingSeconds + 1).Tap(Key.Escape).Wait(1);
        Assert.Contains(StartText, play.Texts);
        Assert.DoesNotContain(RestTitle, play.Texts);
    }

    static Play Open(Type scene) => Play.Open((Scene)Activator.CreateInstance(scene)!);

    static bool IsMoving(Play play)
    {
        var ball = play.Get<MovingBall>().Node;
        var previousPosition = ball.Position;
        play.Frames(1);
        return ball.Position != previousPosition;
    }
}
