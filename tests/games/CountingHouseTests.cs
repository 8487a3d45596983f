using Whale.PlacementPuzzles.CountingHouse;

namespace Whale.Tests.Games;

public class CountingHouseTests
{
    /// <summary>Seconds between a right answer and the next level.</summary>
    const float SecondsToNextLevel = 1.5f;

    readonly Play play = Play.Open(new CountingHouseScene());
    readonly CountingHousePlayer player;

    /// <summary>The highest level that the simulated child has reached.</summary>
    int highestLevel;

    public CountingHouseTests() => player = new(play);

    Y_UIManager Ui => play.Get<Y_UIManager>();
    Y_CharacterController Characters => play.Get<Y_CharacterController>();

    /// <summary>The numbers on the buttons from which the child chooses.</summary>
    IEnumerable<string> Answers => play.Texts.Where(text => int.TryParse(text, out _));

    [Fact]
    public void A_child_who_counts_the_figures_wins_level_after_level()
    {
        play.Tap("开始");
        for (var level = 1; level <= 9; level++)
        {
            Assert.Contains($"关卡: {level}", play.Texts);
            var count = player.CountFigures();
            Answer(count);
            Assert.Contains("恭喜你答对了！\n自动进入下一关...", play.Texts);
            play.Wait(SecondsToNextLevel);
        }
    }

    /// <summary>Taps a number and waits until the game says whether it is correct.</summary>
    void Answer(int number)
    {
        play.Tap($"{number}");
        // The messages for right and wrong answers both contain this character.
        play.Until(() => play.Texts.Any(text => text.Contains("答")));
    }

    [Fact]
    public void A_number_that_appears_under_the_finger_is_no_answer()
    {
        play.Tap("开始").Until(() => play.Texts.Contains(CountingHousePlayer.Question));
        play.Tap(Answers.First()).Wait(1);
        Assert.DoesNotContain(play.Texts, text => text.Contains('答'));
    }

    [Fact]
    public void A_wrong_answer_shows_the_right_one_and_lets_the_child_try_again()
    {
        WinFirstLevel();
        var count = player.CountFigures();
        AnswerWrongly(count);
        Assert.Equal(count, Characters.Node.Children.Count()); // The figures from inside are visible again.
        Assert.Contains($"很遗憾，答错了\n正确答案是：{count}", play.Texts);
        play.Tap("再试一次");
        Assert.Contains("关卡: 2", play.Texts);
    }

    [Fact]
    public void After_a_wrong_answer_the_child_can_restart_at_the_first_level()
    {
        WinFirstLevel();
        var count = player.CountFigures();
        AnswerWrongly(count);
        play.Tap("从第 1 关开始").Wait(1); // only asks for the confirmation
        Assert.DoesNotContain("关卡: 1", play.Texts);
        play.Tap("从第 1 关开始");
        Assert.Contains("关卡: 1", play.Texts);
    }

    [Fact]
    public void A_child_who_leaves_and_returns_continues_at_the_same_level()
    {
        WinFirstLevel();
        player.CountFigures(); // waits until the question appears
        play.Tap(Key.Escape).Tap("开始");
        Assert.Contains("关卡: 2", play.Texts);
    }

    void WinFirstLevel()
    {
        play.Tap("开始");
        var count = player.CountFigures();
        Answer(count);
        play.Wait(SecondsToNextLevel);
    }

    void AnswerWrongly(int rightAnswer)
    {
        var wrongAnswer = Answers.First(answer => answer != $"{rightAnswer}");
        Answer(int.Parse(wrongAnswer));
    }

    [Fact]
    public void An_empty_house_offers_three_answers()
    {
        // The first level never ends with an empty house.
        WinFirstLevel();
        var count = player.CountFigures();
        while (count > 0)
        {
            // Each attempt has other figures.
            AnswerWrongly(count);
            play.Tap("再试一次");
            count = player.CountFigures();
        }
        Assert.Equal(["0", "1", "2"], Answers.Order());
    }

    [Fact]
    public void The_back_key_ends_the_level()
    {
        play.Tap("开始").Wait(7); // The house has appeared, and figures are walking into it.
        play.Tap(Key.Escape).Wait(20);
        Assert.Contains("开始", play.Texts);
        Assert.DoesNotContain(CountingHousePlayer.Question, play.Texts);

        play.Tap("开始");
        // The figures of the ended level don't count any more.
        var count = player.CountFigures();
        const int maxFiguresOfLevel = 8;
        Assert.InRange(count, 1, maxFiguresOfLevel);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: TapRightAnswer, Score: UpdateHighestLevel) { Seconds = 300 };

    void TapRightAnswer(SimulatedChild child)
    {
        if (!Ui.question.IsActiveInTree) return;
        var buttons = Ui.answerOptionsContainer.Children;
        var rightButton = buttons.FirstOrDefault(button => button.GetInChildren<Label>()!.Text == $"{Characters.peopleCount}");
        child.Tap(rightButton);
    }

    float UpdateHighestLevel()
    {
        var level = int.Parse(Ui.levelText.Text.Split(' ')[^1]);
        highestLevel = Math.Max(highestLevel, level);
        return highestLevel;
    }
}
