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
    public void Twenty_apples_have_room_on_the_tree_and_four_different_answers()
    {
        var game = play.Get<ShuGameManager>();
        game.minFruitCount = 20;
        game.maxFruitCount = 20;
        play.Tap(RightAnswer).Wait(1.3f);

        var positions = Apples.ConvertAll(apple => apple.Node.LocalPosition2D);
        Assert.Equal(20, positions.Count);
        foreach (var position in positions)
        {
            var neighbours = positions.Where(other => other != position);
            Assert.True(neighbours.Min(other => Vector2.Distance(position, other)) > ShuFruit.Size, "Two apples overlap.");
        }
        Assert.Equal(4, Answers.Select(answer => answer.Number).Distinct().Count());
    }

    [Fact]
    public void A_child_who_counts_opens_more_flowers_than_one_who_tries_all_answers()
    {
        var celebrationsWhenCounting = CountCelebrations(TapRightAnswer);
        Assert.InRange(celebrationsWhenCounting, 15, 60);

        var triedAnswers = 0;
        var celebrationsWhenTrying = CountCelebrations(TryAnswersInTurn);
        Assert.True(
            celebrationsWhenCounting >= 3 * celebrationsWhenTrying,
            $"Counting opened all flowers {celebrationsWhenCounting} times, trying all answers {celebrationsWhenTrying} times.");

        // Taps the four answers in turn, several times per second and without looking.
        void TryAnswersInTurn(SimulatedChild child)
        {
            child.Hammer(Answers[triedAnswers % 4]);
            triedAnswers++;
        }
    }

    /// <summary>Plays for ten minutes, and returns how often all flowers were open.</summary>
    int CountCelebrations(Action<SimulatedChild> act)
    {
        play.Tap(Key.Escape).Wait(0.5f);
        play.Tap("开始").Wait(0.5f);
        var child = new SimulatedChild(play);
        var celebrations = 0;
        for (var second = 0; second < 600; second++)
        {
            var wasCelebrating = IsCelebrating;
            child.Play(1, () => act(child));
            if (IsCelebrating && !wasCelebrating) celebrations++;
        }
        return celebrations;
    }

    [Fact]
    public void Each_apple_changes_its_picture_exactly_once_a_second()
    {
        const int framesPerSecond = 60;
        const int seconds = 20;

        foreach (var changeFrames in FramesOfChanges(seconds * framesPerSecond))
        {
            Assert.Equal(seconds, changeFrames.Count);
            for (var i = 1; i < changeFrames.Count; i++) Assert.Equal(framesPerSecond, changeFrames[i] - changeFrames[i - 1]);
        }
    }

    /// <summary>Plays this many frames. Returns for each apple the numbers of the frames in which its picture has changed.</summary>
    IEnumerable<List<int>> FramesOfChanges(int frameCount)
    {
        var pictures = Apples.ConvertAll(apple => apple.Node.Get<Picture>()!);
        var changeFrames = pictures.ToDictionary(picture => picture, _ => new List<int>());
        for (var frame = 1; frame <= frameCount; frame++)
        {
            var artBefore = pictures.ToDictionary(picture => picture, picture => picture.Art);
            play.Frames(1);
            foreach (var picture in pictures)
            {
                if (picture.Art != artBefore[picture]) changeFrames[picture].Add(frame);
            }
        }
        return changeFrames.Values;
    }

    [Fact]
    public void A_child_can_correct_a_wrong_answer_at_once()
    {
        var apple = Apples[0];
        play.Tap(WrongAnswer);
        play.Tap(RightAnswer).Wait(1.1f);
        Assert.False(Apples.Contains(apple), "The right answer was ignored, because the same apples are still there.");
        Assert.True(IsAsking);
    }

    [Fact]
    public void A_wrong_answer_keeps_the_question()
    {
        var appleCount = Apples.Count;
        play.Tap(WrongAnswer);
        Assert.False(IsAsking); // For a second, a face replaces the question.
        play.Wait(1.1f);
        Assert.True(IsAsking);
        Assert.Equal(appleCount, Apples.Count);
    }

    [Fact]
    public void A_tap_that_was_meant_for_the_previous_question_is_no_answer()
    {
        play.Tap(RightAnswer).Until(() => IsAsking);
        play.Tap(WrongAnswer);
        Assert.True(IsAsking);
    }

    [Fact]
    public void After_leaving_no_question_appears_until_the_next_round()
    {
        play.Tap(RightAnswer);
        play.Tap(WrongAnswer); // comes too late to count
        play.Tap(Key.Escape).Wait(2); // The next question would appear after a second.
        Assert.Empty(Apples);

        play.Tap("开始").Wait(3);
        Assert.True(IsAsking);
        Assert.NotEmpty(Apples);
    }

    /// <summary>The trial adds up each rise of the score from 0 to 1, and so counts the celebrations.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: TapRightAnswer, Score: () => IsCelebrating ? 1 : 0);

    void TapRightAnswer(SimulatedChild child)
    {
        if (IsAsking) child.Tap(RightAnswer);
    }
}
