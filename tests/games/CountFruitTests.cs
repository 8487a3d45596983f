using Whale.Dichoptic.CountFruit;

namespace Whale.Tests.Games;

public class CountFruitTests
{
    readonly Play play = Play.Open(new CountFruitScene()).Tap("开始").Wait(0.5f);

    List<ShuFruit> Apples => play.World.FindAll<ShuFruit>();
    ShuAnswerButton[] Answers => play.Get<ShuGameManager>().answerButtons;
    ShuAnswerButton RightAnswer => Answers.Single(answer => answer.Number == Apples.Count);
    ShuAnswerButton WrongAnswer => Answers.First(answer => answer != RightAnswer);
    bool IsAsking => play.Texts.Contains("几个？");

    /// <summary>Whether all flowers are open, which the game celebrates with confetti.</summary>
    bool IsCelebrating => play.World.FindNode("Confetti");

    /// <summary>The trial adds up each rise of the score from 0 to 1, and so counts the celebrations.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: TapRightAnswer, Score: () => IsCelebrating ? 1 : 0);

    void TapRightAnswer(SimulatedChild child)
    {
        if (IsAsking) child.Tap(RightAnswer);
    }

    [Fact]
    public void Questions_show_one_to_ten_apples_and_four_different_answers()
    {
        var child = new SimulatedChild(play);
        var appleCounts = new HashSet<int>();
        for (var question = 0; question < 100; question++)
        {
            appleCounts.Add(Apples.Count);
            Assert.Equal(4, Answers.Select(answer => answer.Number).Distinct().Count());
            Assert.All(Answers, answer => Assert.InRange(answer.Number, 1, 10));

            child.Play(5, () => child.Tap(RightAnswer), until: () => !IsAsking);
            play.Wait(1.3f);
            Assert.True(IsAsking);
        }
        Assert.Equal(Enumerable.Range(1, 10), appleCounts.Order());
    }

    [Fact]
    public void A_child_who_counts_opens_more_flowers_than_one_who_tries_all_answers()
    {
        var celebrationsWhenCounting = CountCelebrations(TapRightAnswer);
        Assert.InRange(celebrationsWhenCounting, 3, 12);

        // Taps the four answers in turn, several times per second and without looking.
        var triedAnswers = 0;
        var celebrationsWhenTrying = CountCelebrations(child =>
        {
            child.Hammer(Answers[triedAnswers % 4]);
            triedAnswers++;
        });
        Assert.True(
            celebrationsWhenCounting >= 3 * celebrationsWhenTrying,
            $"Counting opened all flowers {celebrationsWhenCounting} times, trying all answers {celebrationsWhenTrying} times.");

        // Plays for two minutes, and returns how often all flowers were open.
        int CountCelebrations(Action<SimulatedChild> act)
        {
            play.Tap(Key.Escape).Wait(0.5f).Tap("开始").Wait(0.5f);
            var child = new SimulatedChild(play);
            var celebrations = 0;
            for (var second = 0; second < 120; second++)
            {
                var wasCelebrating = IsCelebrating;
                child.Play(1, () => act(child));
                if (IsCelebrating && !wasCelebrating) celebrations++;
            }
            return celebrations;
        }
    }

    [Fact]
    public void Each_apple_changes_its_picture_exactly_once_a_second()
    {
        const int framesPerSecond = 60;
        const int seconds = 20;

        var pictures = Apples.ConvertAll(apple => apple.Node.Get<Picture>()!);
        var lastArt = pictures.ConvertAll(picture => picture.Art);
        var changeFrames = pictures.ConvertAll(_ => new List<int>());
        for (var frame = 0; frame < seconds * framesPerSecond; frame++)
        {
            play.Frames(1);
            for (var i = 0; i < pictures.Count; i++)
            {
                if (pictures[i].Art == lastArt[i]) continue;
                lastArt[i] = pictures[i].Art;
                changeFrames[i].Add(frame);
            }
        }

        foreach (var frames in changeFrames)
        {
            Assert.Equal(seconds, frames.Count);
            for (var i = 1; i < frames.Count; i++) Assert.Equal(framesPerSecond, frames[i] - frames[i - 1]);
        }
    }

    [Fact]
    public void A_child_can_correct_a_wrong_answer_at_once()
    {
        var apple = Apples[0];
        play.Tap(WrongAnswer).Wait(0.4f).Tap(RightAnswer).Wait(1.1f);
        Assert.False(Apples.Contains(apple), "The right answer was ignored, because the same apples are still there.");
        Assert.True(IsAsking);
    }

    [Fact]
    public void A_wrong_answer_keeps_the_question_and_a_late_tap_changes_nothing()
    {
        var appleCount = Apples.Count;
        play.Tap(WrongAnswer);
        Assert.False(IsAsking); // For a second, a face replaces the question.
        play.Wait(1.1f);
        Assert.True(IsAsking);
        Assert.Equal(appleCount, Apples.Count);

        play.Tap(RightAnswer).Tap(WrongAnswer).Tap(Key.Escape).Wait(2);
        Assert.Empty(Apples);

        play.Tap("开始").Wait(3);
        Assert.True(IsAsking);
        Assert.NotEmpty(Apples);
    }
}
