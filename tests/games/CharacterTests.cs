using Whale.Characters;
using Whale.Engine.Storage;
using Whale.Jumps.TwoBalls;
using Whale.Runners.BridgeRunner;
using Whale.Runners.RoadRunner;
using Whale.Runners.TrunkRunner;

namespace Whale.Tests.Games;

/// <summary>Tests the features shared by all games in which the player chooses a character.</summary>
public class CharacterTests
{
    readonly Settings all = new(new MemorySettings());
    readonly Settings settings;
    bool isClosed;

    public CharacterTests() => settings = all.ForGame(0, "Test");

    [Fact]
    public void A_child_earns_coins_by_looking_and_hardly_any_by_starting_over()
    {
        foreach (var begin in new Func<GameTrial>[] { () => new RoadRunnerTests().GameTrial, () => new TrunkRunnerTests().GameTrial })
            Assert.True(Coins(begin, isLooking: true) > 3 * Coins(begin, isLooking: false));

        static float Coins(Func<GameTrial> begin, bool isLooking) => Enumerable.Range(0, 24).AsParallel().Sum(seed =>
        {
            var trial = Play.WithSeed(seed, begin);
            var child = new SimulatedChild(trial.Play);
            return (trial with { Gain = () => CoinManager.Instance!.Coins, IsOver = () => false, Seconds = 200 }).Run(child, () =>
            {
                if (isLooking) trial.Act(child);
            });
        });
    }

    [Fact]
    public void A_character_is_bought_once_and_can_then_be_chosen()
    {
        var play = Open(coins: 29);
        play.Tap(Key.Right).Wait(0.5f);
        play.Tap(play.Get<CharacterScroller>().lockButton).Wait(0.5f);
        Assert.False(isClosed);
        Assert.Equal(29, settings.GetInt("ORMKIT_COINS"));

        CoinManager.Instance!.AddCoins(1);
        play.Wait(0.2f).Tap(play.Get<CharacterScroller>().unlockButton).Wait(0.5f).Tap("就选它");
        Assert.True(isClosed);
        Assert.Equal((0, 1, 1), (settings.GetInt("ORMKIT_COINS"), settings.GetInt("RABBIT"), settings.GetInt("CURRENT_CHARACTER")));
    }

    [Fact]
    public void Games_share_the_chosen_animal_but_not_the_car_and_require_it_to_be_bought()
    {
        settings.Set("ORMKIT_CURRENT_CHARACTER", 99);
        Assert.Equal(("Fox", "Fox", "RedCar"), Players());
        settings.Set("BEAR", 1);
        Assert.Equal(("Bear", "Bear", "RedCar"), Players());
        settings.Set("TAXI", 1);
        CharacterManager.Instance!.Select(1);
        Assert.Equal(("Bear", "Bear", "Taxi"), Players());

        (string, string, string) Players() => (PlayerOf(new BridgeRunnerScene()), PlayerOf(new TrunkRunnerScene()), PlayerOf(new RoadRunnerScene()));

        string PlayerOf(Scene scene)
        {
            Play.Open(scene, all);
            return CharacterManager.Instance!.Current.Name;
        }
    }

    [Fact]
    public void The_row_of_characters_follows_the_finger_and_stops_at_one()
    {
        var play = Open(coins: 30);
        var scroller = play.Get<CharacterScroller>();
        play.Down(new Vector2(1800, 500)).MoveTo(new(1500, 500)).MoveTo(new(1000, 500)).Up().Wait(0.5f);
        Assert.Contains("60", play.Texts);
        play.Tap(new Vector2(1200, 700)).Wait(0.5f);
        Assert.True(scroller.lockButton.Node.IsActiveInTree);
        play.Tap(Key.Escape);
        Assert.True(isClosed);
    }

    [Fact]
    public void Disabled_music_is_silent_from_the_first_moment()
    {
        settings.Set("MusicPreference", 0);
        Assert.Equal(0, Open(coins: 0).World.Sound.Music.Volume);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(3, true)]
    [InlineData(1000, false)]
    public void Only_an_improved_record_is_celebrated(int best, bool isCheered)
    {
        settings.Set("HIGHSCORE", best);
        var play = Play.Open(new TwoBallsScene(), all).Tap("开始");
        for (var i = 0; i < 5; i++) ScoreManager.Instance!.AddScore(1);
        play.Until(() => !play.Get<sqtzGameManager>().IsPlaying, () => play.Tap(Key.Space).Wait(0.6f));
        Assert.Equal(Math.Max(best, ScoreManager.Instance!.Score), settings.GetInt("HIGHSCORE"));
        Assert.Equal(isCheered, play.World.FindAll<Confetti>().Count > 0);
        play.Wait(2);
        Assert.Equal(isCheered, play.Texts.Contains("新纪录！"));
    }

    [Fact]
    public void A_gift_adds_its_coins_at_once_and_the_next_one_takes_six_hours()
    {
        var play = Play.Open(new Gifts(), all);
        var gifts = DailyRewardController.Instance!;
        Assert.True(gifts.CanRewardNow);
        play.Tap("礼物").Wait(0.5f);
        var coins = settings.GetInt("ORMKIT_COINS");
        Assert.Contains(coins, new[] { 20, 25, 30, 35, 40, 45, 50 });
        Assert.InRange(gifts.TimeUntilReward.TotalHours, 5.9, 6);
        play.Tap(Key.Escape).Wait(5);
        Assert.Contains("太棒了！", play.Texts);
        Assert.Contains($"{coins}", play.Texts);
        play.Tap("收下").Wait(1);
        Assert.Equal(coins, settings.GetInt("ORMKIT_COINS"));
    }

    [Theory]
    [InlineData("9223372036854775807")]
    [InlineData("3155378975999999999")]
    [InlineData("gift")]
    public void A_gift_with_a_damaged_time_can_be_opened(string time)
    {
        settings.Set("ORMKIT_NEXT_DAILY_REWARD_TIME", time);
        Play.Open(new Gifts(), all).Tap("礼物").Wait(0.5f);
        Assert.InRange(settings.GetInt("ORMKIT_COINS"), 20, 50);
    }

    Play Open(int coins)
    {
        settings.Set("ORMKIT_COINS", coins);
        return Play.Open(new Shop(() => isClosed = true), all);
    }

    static Character Animal(string name, int price, AnimalKind kind) => new(name, price, new Template(name, node => node.Add(new Animal { Kind = kind })));

    sealed class Shop(Action close) : CharacterGameScene
    {
        protected override IReadOnlyList<Character> Characters =>
            [Animal("Fox", 0, AnimalKind.Fox), Animal("Rabbit", 30, AnimalKind.Rabbit), Animal("Pig", 60, AnimalKind.Pig)];

        protected override void Build() => Pages(CharacterPage(close));
    }

    sealed class Gifts : CharacterGameScene
    {
        protected override void Build()
        {
            Add<DailyRewardController>();
            var gift = RewardPage();
            Pages(Panel("", Button("礼物", click: () => gift.Open())), gift);
        }
    }
}
