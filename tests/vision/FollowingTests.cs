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

    const string RestTitle = "真棒！休息一下"; // "Great! Have a rest"
    const string StartText = "开始训练"; // "begin the training"

    public static TheoryData<Type> Scenes => [typeof(EyeMusclePathScene), typeof(ZongheJirouXunlianScene), typeof(CiliarySweepScene)];

    [Theory]
    [MemberData(nameof(Scenes))]
    public void The_ball_waits_on_the_first_page(Type scene)
    {
        var play = Open(scene).Wait(10);
        Assert.False(IsBallMoving(play));
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    public void A_minute_of_training_alternates_with_half_a_minute_of_rest(Type scene)
    {
        // The test looks shortly after the start and shortly before the end of each training and each rest.
        const float margin = 0.3f;
        var play = Open(scene).Tap(StartText).Wait(margin);
        for (var round = 1; round <= 3; round++)
        {
            AssertTraining(play);
            play.Wait(TrainingSeconds - 2 * margin);
            AssertTraining(play);
            play.Wait(2 * margin);

            AssertRest(play);
            play.Wait(RestSeconds - 2 * margin);
            AssertRest(play);
            play.Wait(2 * margin);
        }
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    public void Another_window_in_front_pauses_a_training(Type scene)
    {
        var play = Open(scene).Tap(StartText).Wait(TrainingSeconds - 10);
        play.World.ReportFocus(false);
        Assert.False(IsBallMoving(play));
        play.Wait(20);
        play.World.ReportFocus(true);
        AssertTraining(play);
        play.Wait(10);
        AssertRest(play);
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    public void Another_window_in_front_pauses_a_rest(Type scene)
    {
        var play = Open(scene).Tap(StartText).Wait(TrainingSeconds + 1);
        play.World.ReportFocus(false);
        play.Wait(2 * RestSeconds);
        play.World.ReportFocus(true);
        AssertRest(play);
        play.Wait(RestSeconds);
        AssertTraining(play);
    }

    static void AssertTraining(Play play)
    {
        Assert.DoesNotContain(RestTitle, play.Texts);
        Assert.True(IsBallMoving(play));
    }

    static void AssertRest(Play play)
    {
        Assert.Contains(RestTitle, play.Texts);
        Assert.False(IsBallMoving(play));
    }

    static bool IsBallMoving(Play play)
    {
        var ball = play.Get<MovingBall>().Node;
        var previousPosition = ball.Position;
        play.Frames(1);
        return ball.Position != previousPosition;
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    [InlineData(typeof(PursuitSquareScene))] // This exercise has other times and no `MovingBall`, so the PursuitSquareTests check the rest.
    public void The_back_key_ends_a_training_and_leads_to_the_first_page(Type scene)
    {
        var play = Open(scene).Tap(StartText).Wait(5).Tap(Key.Escape);
        Assert.Contains(StartText, play.Texts);
        play.Wait(TrainingSeconds + 10);
        Assert.Contains(StartText, play.Texts);
    }

    [Theory]
    [MemberData(nameof(Scenes))]
    [InlineData(typeof(PursuitSquareScene))]
    public void The_back_key_leads_from_a_rest_to_the_first_page(Type scene)
    {
        var play = Open(scene).Tap(StartText).Wait(TrainingSeconds + 1).Tap(Key.Escape).Wait(1);
        Assert.Contains(StartText, play.Texts);
        Assert.DoesNotContain(RestTitle, play.Texts);
    }

    static Play Open(Type scene) => Play.Open((Scene)Activator.CreateInstance(scene)!);
}
