using Whale.Dichoptic.FallingFruit;

namespace Whale.Tests.Games;

public class FallingFruitTests
{
    readonly Play play = Play.Open(new FallingFruitScene());

    DuGameManager Buttons => play.Get<DuGameManager>();
    DuFruitController? Lowest => play.World.FindAll<DuFruitController>().MinBy(fruit => fruit.Node.Position2D.Y);

    internal GameTrial GameTrial => new(
        play.Tap("右眼").Tap("开始"), child => child.Tap(Lowest ? Buttons.fruitButtons[Lowest.fruitIndex] : null), () => Combo);

    /// <summary>Length of the current streak.</summary>
    int Combo => int.Parse(play.Texts.FirstOrDefault(text => text.StartsWith('×'))?[1..] ?? "0");

    [Fact]
    public void A_streak_of_right_fruit_is_counted_until_a_wrong_one()
    {
        play.Tap("右眼").Tap("开始");
        play.Until(() => play.Texts.Contains("×12"), () => TapUnderLowest(aside: 0));
        Assert.InRange(play.World.Time.Now, 15, 25);
        play.Until(() => !play.Texts.Any(text => text.StartsWith('×')), () => TapUnderLowest(aside: 1));
        play.Until(() => play.Texts.Contains("×1"), () => TapUnderLowest(aside: 0));
    }

    [Fact]
    public void A_chosen_button_stays_lit_until_a_fruit_has_fallen_into_the_bowl()
    {
        play.Tap("右眼").Tap("开始");
        TapUnderLowest(aside: 0);
        var chosen = Buttons.fruitButtons[Lowest!.fruitIndex].Node.Get<ButtonLook>()!;
        Assert.True(chosen.IsChosen);
        play.Until(() => play.Texts.Contains("×1")).Frames(1);
        Assert.False(chosen.IsChosen);
    }

    [Fact]
    public void Mistakes_dont_slow_the_fruit_down()
    {
        play.Tap("左眼").Tap("开始");
        TapUnderLowest(aside: 0);
        play.Until(() => play.World.Time.Now >= 70, () => TapUnderLowest(aside: 1));
        Assert.Equal(3, Lowest!.initialSpeed);
    }

    [Fact]
    public void The_first_fruit_waits_until_the_child_finds_its_button()
    {
        play.Tap("左眼").Tap("开始").Wait(1);
        var first = Lowest!;
        play.Tap(first).Tap(Buttons.fruitButtons[(first.fruitIndex + 1) % 4]).Wait(10);
        Assert.Equal([first], play.World.FindAll<DuFruitController>(hidden: true));
        Assert.Equal(-1, play.Get<DuCenterArea>().currentFruitIndex);
        Assert.DoesNotContain(play.Texts, text => text.StartsWith('×'));
        play.Tap(Buttons.fruitButtons[first.fruitIndex]).Wait(3);
        Assert.Contains("×1", play.Texts);
    }

    [Fact]
    public void The_bowl_is_empty_at_the_start_of_each_round()
    {
        play.Tap("左眼").Tap("开始").Wait(1).Tap(Buttons.fruitButtons[Lowest!.fruitIndex]).Tap(Key.Escape).Wait(0.5f).Tap("开始").Wait(1);
        Assert.Equal(-1, play.Get<DuCenterArea>().currentFruitIndex);
    }

    [Fact]
    public void Only_the_trained_eye_sees_which_button_the_first_fruit_needs()
    {
        play.Tap("右眼").Tap("开始").Wait(1);
        var before = play.Screenshot();
        for (var i = 0; i < 12; i++)
        {
            var now = play.Frames(6).Screenshot();
            for (var y = 0; y < now.Height; y += 3)
                for (var x = 0; x < now.Width; x += 3)
                    Assert.True((before[x, y].G, before[x, y].B) == (now[x, y].G, now[x, y].B), $"The other eye sees a change at {x}, {y}.");
        }
    }

    [Theory]
    [InlineData(0, 0.8f, 2)]
    [InlineData(10, 0.8f, 1.867f)]
    [InlineData(30, 1.68f, 1.6f)]
    [InlineData(50, 2.56f, 1.333f)]
    [InlineData(100, 3, 1.2f)]
    public void Fruit_falls_faster_and_comes_more_often_during_the_first_minute(float seconds, float speed, float interval)
    {
        var (fallingSpeed, spawnInterval) = play.Get<DuFruitSpawner>().DifficultyAfter(seconds);
        Assert.Equal(speed, fallingSpeed, 0.001f);
        Assert.Equal(interval, spawnInterval, 0.001f);
    }

    [Fact]
    public void All_fruit_is_shown_to_the_chosen_eye()
    {
        foreach (var (name, eye) in new[] { ("右眼", Eye.Right), ("左眼", Eye.Left) })
        {
            play.Train(name).Tap("开始");
            play.Tap(Buttons.fruitButtons[Lowest!.fruitIndex]).Wait(1);
            var fruit = play.Get<DuGameManager>().fruitLayer.GetAllInChildren<Picture>();
            Assert.Equal(7, fruit.Count); // four fruits on the buttons, one in the bowl and two in the air
            Assert.All(fruit, picture => Assert.Equal(eye, picture.Eye));
            play.Tap(Key.Escape).Wait(0.5f).Tap(Key.Escape).Wait(0.5f);
        }
    }

    [Fact]
    public void The_back_key_leads_to_the_choice_of_the_eye()
    {
        play.Tap("左眼").Tap(Key.Escape).Train("右眼").Tap("开始").Wait(1).Tap(Key.Escape).Wait(0.5f).Tap(Key.Escape);
        Assert.Contains("要练哪只眼睛？", play.Texts);
        Assert.Empty(play.World.FindAll<DuFruitController>(hidden: true));
    }

    [Fact]
    public void The_game_pauses_while_another_window_is_in_front()
    {
        play.Tap("左眼").Tap("开始");
        TapUnderLowest(aside: 0);
        var height = Lowest!.Node.Position2D.Y;
        play.World.Focus(false);
        play.Wait(5);
        Assert.Equal(height, Lowest!.Node.Position2D.Y);
        play.World.Focus(true);
        play.Wait(0.5f);
        Assert.True(Lowest!.Node.Position2D.Y < height);
    }

    void TapUnderLowest(int aside)
    {
        if (Lowest) play.Tap(Buttons.fruitButtons[(Lowest.fruitIndex + aside) % 4]);
        play.Frames(5);
    }
}
