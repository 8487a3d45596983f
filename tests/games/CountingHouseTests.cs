using Whale.PlacementPuzzles.CountingHouse;

namespace Whale.Tests.Games;

public class CountingHouseTests
{
    readonly Play play = Play.Open(new CountingHouseScene());

    internal GameTrial GameTrial => new(play.Tap("开始"), TapNumber, () => furthest = Math.Max(furthest, int.Parse(Screens.levelText.Text.Split(' ')[^1]))) { Seconds = 300 };

    int furthest;

    Y_UIManager Screens => play.Get<Y_UIManager>();

    /// <summary>Number of frames in which each figure was visible, neither behind the house nor off-screen.</summary>
    readonly Dictionary<Node, int> seen = [];

    [Fact]
    public void A_child_who_counts_the_figures_wins_level_after_level()
    {
        play.Tap("开始");
        for (var level = 1; level <= 9; level++)
        {
            Assert.Contains($"关卡: {level}", play.Texts);
            Answer($"{CountFigures()}");
            Assert.Contains("恭喜你答对了！\n自动进入下一关...", play.Texts);
            play.Wait(1.5f);
        }
    }

    [Fact]
    public void A_wrong_answer_shows_the_right_one_and_lets_the_child_continue_or_restart()
    {
        play.Tap("开始");
        Answer($"{CountFigures()}");
        play.Wait(1.5f);
        var inside = CountFigures();
        Answer(Answers.First(answer => answer != $"{inside}"));
        Assert.Equal(inside, play.Get<Y_CharacterController>().Node.Children.Count());
        Assert.Contains($"很遗憾，答错了\n正确答案是：{inside}", play.Texts);
        play.Tap("再试一次");
        Assert.Contains("关卡: 2", play.Texts);
        CountFigures();
        play.Tap(Key.Escape).Tap("开始");
        Assert.Contains("关卡: 2", play.Texts);
        inside = CountFigures();
        Answer(Answers.First(answer => answer != $"{inside}"));
        play.Tap("从第 1 关开始");
        Assert.Contains("关卡: 1", play.Texts);
    }

    [Fact]
    public void An_empty_house_offers_three_answers()
    {
        play.Tap("开始");
        Answer($"{CountFigures()}");
        play.Wait(1.5f);
        while (CountFigures() is var inside && inside > 0)
        {
            Answer(Answers.First(answer => answer != $"{inside}"));
            play.Tap("再试一次");
        }
        Assert.Equal(["0", "1", "2"], Answers.Order());
    }

    [Fact]
    public void The_back_key_ends_the_level()
    {
        play.Tap("开始").Wait(7).Tap(Key.Escape).Wait(20);
        Assert.Contains("开始", play.Texts);
        Assert.DoesNotContain("房子里有几个小伙伴？", play.Texts);
        play.Tap("开始");
        Assert.InRange(CountFigures(), 1, 8);
    }

    /// <summary>Taps the button with the correct number.</summary>
    void TapNumber(SimulatedChild child)
    {
        if (Screens.question.IsActiveInTree)
            child.Tap(Screens.answerOptionsContainer.Children.FirstOrDefault(answer => answer.GetInChildren<Label>()!.Text == $"{play.Get<Y_CharacterController>().peopleCount}"));
    }

    IEnumerable<string> Answers => play.Texts.Where(text => int.TryParse(text, out _));

    /// <summary>Taps a number and waits until the game says whether it is correct.</summary>
    void Answer(string number)
    {
        play.Tap(number);
        play.Until(() => play.Texts.Any(text => text.Contains("答")));
    }

    /// <summary>Watches characters enter and leave the house until the question appears. Returns how many are inside at the end.</summary>
    int CountFigures()
    {
        var count = 0;
        var isFirst = true;
        seen.Clear();
        play.Until(() => play.Texts.Contains("房子里有几个小伙伴？"), () =>
        {
            foreach (var figure in play.Get<Y_CharacterController>().Node.Children)
            {
                var position = figure.Position2D;
                if (seen.TryAdd(figure, 0)) count += isFirst || position.X < -8 ? 1 : -1;
                if (MathF.Abs(position.X) < 11 && MathF.Abs(position.Y) < 5 && (MathF.Abs(position.X) > 2.7f || position.Y is < -1 or > 4.5f)) seen[figure]++;
            }
            isFirst = false;
            play.Frames(1);
        });
        Assert.DoesNotContain(seen, figure => figure.Value is > 0 and < 25);
        return count;
    }
}
