using Whale.Dichoptic.NumbersInOrder;
using Whale.Engine.Storage;

namespace Whale.Tests.Games;

public class NumbersInOrderTests
{
    readonly Settings settings = new(new MemorySettings());
    readonly Play play;

    public NumbersInOrderTests() => play = Play.Open(new NumbersInOrderScene(), settings);

    List<shxqNumberPrefab> Numbers => play.World.FindAll<shxqNumberPrefab>();

    shxqNumberPrefab Numbered(int number) => Numbers.Single(one => one.numberText.Text == $"{number}");

    internal GameTrial GameTrial => new(
        play.Tap("右眼").Tap("开始").Wait(1), child => child.TapNext(Numbers.OrderBy(number => int.Parse(number.numberText.Text))), () => play.World.Settings.GetInt("CurrentLevel"));

    [Fact]
    public void Each_level_adds_five_numbers_up_to_forty_and_none_overlap()
    {
        play.Tap("右眼").Tap("开始");
        foreach (var (level, count) in new[] { (1, 5), (2, 10), (3, 15), (4, 20), (5, 25), (6, 30), (7, 35), (8, 40), (9, 40), (10, 40) })
        {
            play.Wait(1.4f);
            Assert.Contains($"关卡: {level}", play.Texts);
            Assert.Equal(level, play.World.Settings.GetInt("CurrentLevel"));
            Assert.Equal(count, Numbers.Count);
            Assert.All(Numbers, number => Assert.InRange(play.World.Pointer.ScreenPositionOf(number.Node).X, 72, Screen.Size.X - 72));
            Assert.All(Numbers, number => Assert.All(Numbers, other => Assert.True(number == other || Gap(number, other) > 0)));
            for (var number = 1; number <= count; number++) play.Tap(Numbered(number));
            Assert.Empty(Numbers);
            Assert.Contains("太棒了！", play.Texts);
            play.Wait(1.2f);
        }

        static float Gap(shxqNumberPrefab number, shxqNumberPrefab other) =>
            Vector2.Distance(number.Node.LocalPosition2D, other.Node.LocalPosition2D) - number.Node.Get<Box>()!.Size.X;
    }

    [Fact]
    public void Only_the_next_number_blinks_and_can_be_popped()
    {
        play.Tap("左眼").Tap("开始").Wait(1);
        play.Tap(Numbered(1)).Tap(Numbered(3));
        var wrong = Numbered(3).Node;
        var transform = wrong.LocalToWorldWithEffects;
        play.Frames(5);
        Assert.NotEqual(transform, wrong.LocalToWorldWithEffects);
        play.Wait(0.5f).Tap(Numbered(2)).Frames(5); // After a mistake, the correct number is accepted without a delay.
        Assert.Equal(3, Numbers.Count);

        var changes = Numbers.ToDictionary(number => number, _ => 0);
        for (var frame = 0; frame < 4 * 60; frame++)
        {
            var before = Numbers.ConvertAll(number => number.numberText.Tint.A);
            play.Frames(1);
            for (var i = 0; i < before.Count; i++)
                if (Numbers[i].numberText.Tint.A != before[i]) changes[Numbers[i]]++;
            Assert.All(before, alpha => Assert.InRange(alpha, 0.4f, 1)); // The numbers stay readable at all times.
        }
        Assert.Equal([10, 0, 0], changes.OrderBy(change => change.Key.numberText.Text).Select(change => change.Value));
    }

    [Fact]
    public void The_chosen_eye_is_saved_and_each_choice_restarts_at_the_first_level()
    {
        settings.Set("CurrentLevel", 7);
        foreach (var (name, mode, eye) in new[] { ("右眼", 1, Eye.Right), ("左眼", 0, Eye.Left) })
        {
            play.Train(name);
            Assert.Equal((mode, 1), (play.World.Settings.GetInt("GameMode", -1), play.World.Settings.GetInt("CurrentLevel")));
            play.Tap("开始").Wait(1);
            Assert.Equal(5, Numbers.Count);
            Assert.All(Numbers, number => Assert.Equal((eye, eye), (number.Node.Get<Picture>()!.Eye, number.numberText.Eye)));
            play.Tap(Key.Escape).Wait(0.5f).Tap(Key.Escape).Wait(0.5f);
        }
    }

    [Fact]
    public void Going_back_cancels_the_next_level()
    {
        play.Tap("左眼").Tap(Key.Escape).Wait(0.5f).Tap("左眼").Tap("开始").Tap(Key.Escape).Wait(1).Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("要练哪只眼睛？", play.Texts);
        play.Tap("左眼").Tap("开始").Wait(1);
        for (var number = 1; number <= 5; number++) play.Tap(Numbered(number));
        play.Tap(Key.Escape).Wait(3);
        Assert.Empty(play.World.FindAll<shxqNumberPrefab>(hidden: true));
        Assert.Equal(2, play.World.Settings.GetInt("CurrentLevel"));
    }
}
