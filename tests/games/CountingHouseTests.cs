using Whale.PlacementPuzzles.CountingHouse;

namespace Whale.Tests.Games;

public class CountingHouseTests
{
    const string Question = "房子里有几个小伙伴？";

    /// <summary>Figures that appear further to the left than this come from outside. All others come out of the house.</summary>
    const float ArrivalX = -8;

    /// <summary>Seconds between a right answer and the next level.</summary>
    const float SecondsToNextLevel = 1.5f;

    /// <summary>Each figure that is visible at all is visible for at least this many frames, so that a child can count it.</summary>
    const int MinVisibleFrames = 25;

    readonly Play play = Play.Open(new CountingHouseScene());

    /// <summary>The highest level that the simulated child has reached.</summary>
    int highestLevel;

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: TapRightAnswer, Score: UpdateHighestLevel) { Seconds = 300 };

    Y_UIManager Ui => play.Get<Y_UIManager>();
    Y_CharacterController Characters => play.Get<Y_CharacterController>();
    IEnumerable<string> Answers => play.Texts.Where(text => int.TryParse(text, out _));

    [Fact]
    public void A_child_who_counts_the_figures_wins_level_after_level()
    {
        play.Tap("开始");
        for (var level = 1; level <= 9; level++)
        {
            Assert.Contains($"关卡: {level}", play.Texts);
            Answer(CountFigures());
            Assert.Contains("恭喜你答对了！\n自动进入下一关...", play.Texts);
            play.Wait(SecondsToNextLevel);
        }
    }

    [Fact]
    public void A_wrong_answer_shows_the_right_one_and_lets_the_child_continue_or_restart()
    {
        WinFirstLevel();
        var count = CountFigures();
        AnswerWrongly(count);
        Assert.Equal(count, Characters.Node.Children.Count());
        Assert.Contains($"很遗憾，答错了\n正确答案是：{count}", play.Texts);
        play.Tap("再试一次");
        Assert.Contains("关卡: 2", play.Texts);

        CountFigures(); // waits until the question appears
        play.Tap(Key.Escape).Tap("开始");
        Assert.Contains("关卡: 2", play.Texts);

        AnswerWrongly(CountFigures());
        play.Tap("从第 1 关开始");
        Assert.Contains("关卡: 1", play.Texts);
    }

    [Fact]
    public void An_empty_house_offers_three_answers()
    {
        // The first level never ends with an empty house.
        WinFirstLevel();
        var count = CountFigures();
        while (count > 0)
        {
            AnswerWrongly(count);
            play.Tap("再试一次");
            count = CountFigures();
        }
        Assert.Equal(["0", "1", "2"], Answers.Order());
    }

    [Fact]
    public void The_back_key_ends_the_level()
    {
        // After 7 seconds, the house has appeared and people are walking into it.
        play.Tap("开始").Wait(7).Tap(Key.Escape).Wait(20);
        Assert.Contains("开始", play.Texts);
        Assert.DoesNotContain(Question, play.Texts);
        play.Tap("开始");
        Assert.InRange(CountFigures(), 1, 8);
    }

    void WinFirstLevel()
    {
        play.Tap("开始");
        Answer(CountFigures());
        play.Wait(SecondsToNextLevel);
    }

    void AnswerWrongly(int rightAnswer) => Answer(int.Parse(Answers.First(answer => answer != $"{rightAnswer}")));

    /// <summary>Taps a number and waits until the game says whether it is correct.</summary>
    void Answer(int number)
    {
        play.Tap($"{number}");
        // The messages for right and wrong answers both contain this character.
        play.Until(() => play.Texts.Any(text => text.Contains("答")));
    }

    /// <summary>Watches characters enter and leave the house until the question appears. Returns how many are inside at the end.</summary>
    int CountFigures()
    {
        var count = 0;
        var isFirstFrame = true;
        var visibleFrames = new Dictionary<Node, int>();
        play.Until(() => play.Texts.Contains(Question), () =>
        {
            foreach (var figure in Characters.Node.Children)
            {
                var isNew = visibleFrames.TryAdd(figure, 0);
                if (isNew)
                {
                    // The figures of the first frame stand where the house will appear, and then go into it.
                    var entersHouse = isFirstFrame || figure.Position2D.X < ArrivalX;
                    count += entersHouse ? 1 : -1;
                }
                if (IsVisible(figure.Position2D)) visibleFrames[figure]++;
            }
            isFirstFrame = false;
            play.Frames(1);
        });
        Assert.DoesNotContain(visibleFrames.Values, frames => frames is > 0 and < MinVisibleFrames);
        return count;
    }

    /// <summary>Returns whether a figure at this position is neither behind the house nor off-screen.</summary>
    static bool IsVisible(Vector2 position)
    {
        var isOnScreen = MathF.Abs(position.X) < 11 && MathF.Abs(position.Y) < 5;
        var isBehindHouse = MathF.Abs(position.X) <= 2.7f && position.Y is >= -1 and <= 4.5f;
        return isOnScreen && !isBehindHouse;
    }

    void TapRightAnswer(SimulatedChild child)
    {
        if (!Ui.question.IsActiveInTree) return;
        var buttons = Ui.answerOptionsContainer.Children;
        child.Tap(buttons.FirstOrDefault(button => button.GetInChildren<Label>()!.Text == $"{Characters.peopleCount}"));
    }

    float UpdateHighestLevel()
    {
        var level = int.Parse(Ui.levelText.Text.Split(' ')[^1]);
        highestLevel = Math.Max(highestLevel, level);
        return highestLevel;
    }
}
