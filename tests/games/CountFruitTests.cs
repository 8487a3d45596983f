using Whale.Dichoptic.CountFruit;

namespace Whale.Tests.Games;

public class CountFruitTests
{
    readonly Play play = Play.Open(new CountFruitScene()).Tap("开始").Wait(0.5f);

    List<ShuFruit> Apples => play.World.FindAll<ShuFruit>();
    ShuAnswerButton[] Answers => play.Get<ShuGameManager>().answerButtons;
    ShuAnswerButton Right => Answers.Single(answer => answer.Number == Apples.Count);
    bool IsAsking => play.Texts.Contains("几个？");

    internal GameTrial GameTrial => new(play, child => child.Tap(IsAsking ? Right.button : null), () => play.World.FindNode("Confetti") ? 1 : 0);

    [Fact]
    public void Questions_show_one_to_ten_apples_and_four_different_answers()
    {
        var child = new SimulatedChild(play);
        var counts = new HashSet<int>();
        for (var question = 0; question < 100; question++)
        {
            counts.Add(Apples.Count);
            Assert.Equal(4, Answers.Select(answer => answer.Number).Distinct().Count());
            Assert.All(Answers, answer => Assert.InRange(answer.Number, 1, 10));
            child.Play(5, () => child.Tap(Right), until: () => !IsAsking);
            play.Wait(1.3f);
            Assert.True(IsAsking);
        }
        Assert.Equal(Enumerable.Range(1, 10), counts.Order());
    }

    [Fact]
    public void A_child_who_counts_opens_more_flowers_than_one_who_tries_all_answers()
    {
        var counting = Feasts(child => child.Tap(IsAsking ? Right.button : null));
        Assert.InRange(counting, 3, 12);
        var next = 0;
        var trying = Feasts(child => child.Hammer(Answers[next++ % 4].button));
        Assert.True(counting >= 3 * trying, $"Counting opened all flowers {counting} times, trying all answers {trying} times.");

        int Feasts(Action<SimulatedChild> want)
        {
            play.Tap(Key.Escape).Wait(0.5f).Tap("开始").Wait(0.5f);
            var child = new SimulatedChild(play);
            var feasts = 0;
            for (var second = 0; second < 120; second++)
            {
                child.Play(1, () => want(child));
                if (play.World.FindNode("Confetti") && second % 4 == 0) feasts++;
            }
            return feasts;
        }
    }

    [Fact]
    public void Each_apple_changes_its_picture_exactly_once_a_second()
    {
        var looks = Apples.ConvertAll(apple => apple.Node.Get<Picture>()!);
        var before = looks.ConvertAll(look => look.Art);
        var changes = looks.ConvertAll(_ => new List<int>());
        for (var frame = 0; frame < 20 * 60; frame++)
        {
            play.Frames(1);
            for (var i = 0; i < looks.Count; i++)
            {
                if (looks[i].Art == before[i]) continue;
                before[i] = looks[i].Art;
                changes[i].Add(frame);
            }
        }
        Assert.All(changes, times => Assert.All(times.Zip(times.Skip(1)), pair => Assert.Equal(60, pair.Second - pair.First)));
        Assert.All(changes, times => Assert.Equal(20, times.Count));
    }

    [Fact]
    public void A_child_can_correct_a_wrong_answer_at_once()
    {
        var apple = Apples[0];
        play.Tap(Answers.First(answer => answer != Right)).Wait(0.4f).Tap(Right).Wait(1.1f);
        Assert.False(apple, "The right answer was ignored, because the same apples are still there.");
        Assert.True(IsAsking);
    }

    [Fact]
    public void A_wrong_answer_keeps_the_question_and_a_late_tap_changes_nothing()
    {
        var count = Apples.Count;
        play.Tap(Answers.First(answer => answer != Right));
        Assert.False(IsAsking);
        play.Wait(1.1f);
        Assert.True(IsAsking);
        Assert.Equal(count, Apples.Count);
        play.Tap(Right).Tap(Answers.First(answer => answer != Right)).Tap(Key.Escape).Wait(2);
        Assert.Empty(Apples);
        play.Tap("开始").Wait(3);
        Assert.True(IsAsking);
        Assert.NotEmpty(Apples);
    }
}
