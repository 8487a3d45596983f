using Whale.Kit.Showcase;

namespace Whale.Tests.Kit;

/// <summary>Tests the sample games that show developers how to build a game.</summary>
public class ShowcaseTests
{
    // ---- The quiz: how many animals are there? ----

    [Fact]
    public void A_correct_answer_scores_and_the_round_ends_with_its_time()
    {
        var play = Play.Open(new QuizScene()).Tap("开始");
        // Only the pictures of the animals have this height.
        var animalCount = play.World.FindAll<Picture>().Count(picture => picture.Size.Y == 200);
        play.Tap($"{animalCount}");
        Assert.Equal("1", play.Get<QuizGame>().scoreText.Text);

        play.Wait(31); // A round takes 30 seconds.
        Assert.Contains("你数对了 1 次！", play.Texts);

        play.Tap("再玩一次").Wait(0.5f);
        Assert.DoesNotContain("时间到！", play.Texts);
    }

    // ---- The basket that catches apples ----

    [Fact]
    public void A_basket_that_follows_the_apples_catches_them()
    {
        var play = StartCatching();
        var basket = play.Get<Basket>();
        const int fifteenSeconds = 15 * 60; // in frames, enough for ten apples
        for (var frame = 0; frame < fifteenSeconds; frame++)
        {
            var apple = play.World.FindNode("Apple");
            if (apple) MoveTo(basket, apple.Position2D.X);
            play.Frames(1);
        }
        var game = play.Get<CatchGame>();
        var score = int.Parse(game.scoreText.Text);
        Assert.True(score > 8);
        Assert.Equal("3", game.livesText.Text); // as at the start
    }

    [Fact]
    public void The_basket_moves_while_a_button_is_held()
    {
        var play = StartCatching();
        var basket = play.Get<Basket>();
        MoveTo(basket, 0);
        play.Down(basket.leftButton!).Wait(0.2f);
        Assert.True(basket.Node.Position2D.X < -1);
    }

    [Fact]
    public void The_round_ends_with_the_last_life()
    {
        var play = StartCatching();
        play.Down(play.Get<Basket>().leftButton!); // Most apples fall beside a basket that stays at the left edge.
        play.Wait(20);
        Assert.Contains("游戏结束", play.Texts);
    }

    /// <summary>Starts a round and waits until its countdown of three seconds is over.</summary>
    static Play StartCatching() => Play.Open(new CatchScene()).Tap("开始").Wait(3.2f);

    static void MoveTo(Basket basket, float x) => basket.Node.Position2D = basket.Node.Position2D with { X = x };
}
