using Whale.Characters;
using Whale.Engine.Storage;
using Whale.Jumps.TwoBalls;
using Whale.Runners.BridgeRunner;
using Whale.Runners.RoadRunner;
using Whale.Runners.TrunkRunner;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

/// <summary>Tests the features shared by all games in which the player chooses a character.</summary>
public class CharacterTests
{
    /// <summary>Key of the chosen animal, which all games with animals share.</summary>
    const string SharedAnimalKey = "ORMKIT_CURRENT_CHARACTER";

    /// <summary>Key of the chosen character in any other game. Each game has its own choice.</summary>
    const string OwnCharacterKey = "CURRENT_CHARACTER";

    /// <summary>Settings of all games.</summary>
    readonly Settings allSettings = new(new MemorySettings());

    /// <summary>Settings of the game that a test opens. <see cref="Play.Open"/> calls each game "Test".</summary>
    readonly Settings settings;

    bool isShopClosed;

    public CharacterTests() => settings = allSettings.ForGame(player: 0, game: "Test");

    [Fact]
    public void A_child_earns_far_more_coins_by_looking_than_by_starting_over()
    {
        AssertThatLookingPays("RoadRunner");
        AssertThatLookingPays("TrunkRunner");

        static void AssertThatLookingPays(string game)
        {
            // A child who does nothing soon crashes and starts over. The few coins on the way mustn't add up to as many.
            var earnedByLooking = EarnedCoins(game, isLooking: true);
            var earnedByStartingOver = EarnedCoins(game, isLooking: false);
            Assert.True(earnedByLooking > BlindPlayerList.MinRatio * earnedByStartingOver);
        }
    }

    /// <summary>
    /// Returns how many coins several children earn together. After a crash, <see cref="GameTrial.Run"/> starts another run for them.
    /// </summary>
    /// <param name="isLooking">If false, the children do nothing during the runs.</param>
    static float EarnedCoins(string game, bool isLooking)
    {
        return Enumerable.Range(0, 24).AsParallel().Sum(CoinsOfOneChild);

        float CoinsOfOneChild(int seed)
        {
            var trial = Play.WithSeed(seed, () => GameTrial.Open(game));
            var child = new SimulatedChild(trial.Play);
            // The trial measures the coins instead of the points, and goes on after a crash.
            var coinTrial = trial with { Score = () => CoinManager.Instance!.Coins, IsOver = () => false, Seconds = 200 };
            Action act = isLooking ? () => trial.Act(child) : () => { };
            return coinTrial.Run(child, act);
        }
    }

    [Fact]
    public void A_character_is_bought_once_and_can_then_be_chosen()
    {
        var play = OpenShop(coins: 29);
        var scroller = play.Get<CharacterScroller>();
        play.Tap(Key.Right).Wait(0.5f); // to the rabbit, which costs 30 coins
        play.Tap(scroller.lockButton).Wait(0.5f); // shows the price while the child has too few coins
        Assert.False(isShopClosed);
        Assert.Equal(29, settings.GetInt("ORMKIT_COINS"));

        CoinManager.Instance!.AddCoins(1);
        play.Wait(0.2f);
        play.Tap(scroller.unlockButton).Wait(0.5f);
        play.Tap("就选它"); // "I choose this one"
        Assert.True(isShopClosed);
        Assert.Equal(0, settings.GetInt("ORMKIT_COINS"));
        Assert.Equal(1, settings.GetInt("RABBIT")); // bought
        Assert.Equal(1, settings.GetInt(OwnCharacterKey)); // index of the rabbit
    }

    Play OpenShop(int coins, bool isCircle = false)
    {
        settings.Set("ORMKIT_COINS", coins);
        return Play.Open(new Shop(close: () => isShopClosed = true, isCircle), allSettings);
    }

    [Fact]
    public void Games_share_the_chosen_animal_but_not_the_car_and_require_it_to_be_bought()
    {
        // There are only six animals, so 99 means the last one, the bear. The child hasn't bought it yet, and gets the fox instead.
        settings.Set(SharedAnimalKey, 99);
        AssertCharacters(animal: "Fox", car: "RedCar");

        settings.Set("BEAR", 1);
        AssertCharacters(animal: "Bear", car: "RedCar");

        // The road runner was opened last, so this chooses the second car.
        settings.Set("TAXI", 1);
        CharacterManager.Instance!.Select(1);
        AssertCharacters(animal: "Bear", car: "Taxi");
    }

    void AssertCharacters(string animal, string car)
    {
        Assert.Equal(animal, CharacterIn(new BridgeRunnerScene()));
        Assert.Equal(animal, CharacterIn(new TrunkRunnerScene()));
        Assert.Equal(car, CharacterIn(new RoadRunnerScene()));
    }

    string CharacterIn(Scene scene)
    {
        Play.Open(scene, allSettings);
        return CharacterManager.Instance!.Current.Name;
    }

    [Fact]
    public void The_row_of_characters_follows_the_finger_and_stops_at_one()
    {
        var play = OpenShop(coins: 30);
        var scroller = play.Get<CharacterScroller>();
        // The row moves by one character per 420 points, so this leads to the last of the three animals.
        play.Down(new Vector2(1800, 500));
        play.MoveTo(new(1000, 500));
        play.Up().Wait(1);
        const string priceOfLastAnimal = "60";
        Assert.Contains(priceOfLastAnimal, play.Texts);

        // A tap beside the buttons leaves the row as it is. The lock shows that the expensive animal is still in the middle.
        play.Tap(new Vector2(1200, 700)).Wait(0.5f);
        Assert.True(scroller.lockButton.Node.IsActiveInTree);

        // A tap on the animal to its left moves that one into the middle, even if the finger slides.
        play.Down(new Vector2(590, 510)).MoveTo(new(610, 510));
        play.Up().Wait(0.6f);
        Assert.False(scroller.lockButton.Node.IsActiveInTree);

        // A tap on the animal in the middle shows the button that buys it.
        play.Tap(new Vector2(960, 510)).Wait(0.05f);
        Assert.True(scroller.unlockButton.Node.EffectScale > 1.05f);

        play.Tap(Key.Escape);
        Assert.True(isShopClosed);
    }

    [Fact]
    public void The_buttons_belong_to_the_character_in_the_middle_even_if_the_next_one_is_on_its_way()
    {
        var play = OpenShop(coins: 90);
        var scroller = play.Get<CharacterScroller>();
        play.Tap(Key.Right).Wait(1); // to the rabbit, which costs 30 coins
        play.Tap(Key.Right).Wait(0.1f); // The pig, which the child can also pay for, has only just started to move.
        play.Down(scroller.unlockButton).Wait(0.6f); // A small child lifts the finger late.
        play.Up().Wait(0.6f);
        Assert.Equal(60, settings.GetInt("ORMKIT_COINS"));
        Assert.Equal(1, settings.GetInt("RABBIT"));

        play.Tap("就选它"); // "I choose this one"
        Assert.Equal(1, settings.GetInt(OwnCharacterKey)); // index of the rabbit
    }

    [Fact]
    public void Each_quick_tap_on_an_arrow_moves_on_by_one_character()
    {
        var play = OpenShop(coins: 0);
        const string priceOfLastAnimal = "60";
        play.Tap(Key.Right).Wait(0.1f).Tap(Key.Right).Wait(1.5f);
        Assert.Contains(priceOfLastAnimal, play.Texts);
    }

    [Fact]
    public void In_a_circle_the_last_character_is_to_the_left_of_the_first()
    {
        var play = OpenShop(coins: 0, isCircle: true);
        const string priceOfLastAnimal = "60";
        play.Tap(Key.Left).Wait(0.6f);
        Assert.Contains(priceOfLastAnimal, play.Texts);
        play.Tap(Key.Right).Wait(0.6f);
        Assert.Contains("就选它", play.Texts); // The first animal is free.
    }

    [Fact]
    public void Disabled_music_is_silent_from_the_first_moment()
    {
        settings.Set("MusicPreference", 0);
        var play = OpenShop(coins: 0);
        Assert.Equal(0, play.World.Sound.Music.Volume);
    }

    [Theory]
    [InlineData(0, false)] // the first run is never a record
    [InlineData(3, true)] // The player gets at least 5 points.
    [InlineData(1000, false)] // out of reach
    public void Only_an_improved_record_is_celebrated(int previousBest, bool isCelebrated)
    {
        settings.Set("HIGHSCORE", previousBest);
        var play = Play.Open(new TwoBallsScene(), allSettings).Tap("开始");
        // The points come one by one, as in the game. In the first run, each of them is a new best score, but none is a record.
        for (var point = 1; point <= 5; point++) ScoreManager.Instance!.AddScore(1);

        // A player who jumps without looking soon loses, and gets only a few more points until then.
        play.Until(() => !play.Get<sqtzGameManager>().IsPlaying, act: () => play.Tap(Key.Space).Wait(0.6f));

        var best = Math.Max(previousBest, ScoreManager.Instance!.Score);
        Assert.Equal(best, settings.GetInt("HIGHSCORE"));
        var hasConfetti = play.World.FindAll<Confetti>().Count > 0;
        Assert.Equal(isCelebrated, hasConfetti);
        play.Wait(2);
        Assert.Equal(isCelebrated, play.Texts.Contains("新纪录！"));
    }

    [Fact]
    public void A_gift_adds_its_coins_at_once_and_the_next_one_takes_six_hours()
    {
        var play = Play.Open(new Gifts(), allSettings);
        var gifts = DailyRewardController.Instance!;
        Assert.True(gifts.CanRewardNow);
        play.Tap("礼物").Wait(0.5f);
        var coins = settings.GetInt("ORMKIT_COINS");
        Assert.Contains(coins, new[] { 20, 25, 30, 35, 40, 45, 50 });
        Assert.InRange(gifts.TimeUntilReward.TotalHours, 5.9, 6);

        // Escape doesn't close the page before the coins are counted.
        play.Tap(Key.Escape).Wait(5);
        Assert.Contains("太棒了！", play.Texts); // "great!"
        Assert.Contains($"{coins}", play.Texts);
        play.Tap("收下").Wait(1); // "accept"
        Assert.Equal(coins, settings.GetInt("ORMKIT_COINS"));
    }

    [Theory]
    [InlineData("9223372036854775807")] // beyond the last possible time
    [InlineData("3155378975999999999")] // the end of the year 9999
    [InlineData("gift")]
    public void A_gift_with_a_damaged_time_can_be_opened(string time)
    {
        settings.Set("ORMKIT_NEXT_DAILY_REWARD_TIME", time);
        Play.Open(new Gifts(), allSettings).Tap("礼物").Wait(0.5f);
        Assert.InRange(settings.GetInt("ORMKIT_COINS"), 20, 50);
    }

    /// <summary>A scene with three animals to buy.</summary>
    sealed class Shop(Action close, bool isCircle) : CharacterGameScene
    {
        protected override IReadOnlyList<Character> Characters =>
        [
            Animal("Fox", price: 0, AnimalKind.Fox),
            Animal("Rabbit", price: 30, AnimalKind.Rabbit),
            Animal("Pig", price: 60, AnimalKind.Pig),
        ];

        protected override void Build() => Pages(CharacterPage(close, isCircle));

        static Character Animal(string name, int price, AnimalKind kind)
        {
            var look = new Template(name, node => node.Add(new Animal { Kind = kind }));
            return new(name, price, look);
        }
    }

    /// <summary>A scene with a button that opens a gift.</summary>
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
