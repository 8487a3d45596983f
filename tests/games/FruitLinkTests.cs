using System.Globalization;
using Whale.MatchPuzzles.FruitLink;

namespace Whale.Tests.Games;

public class FruitLinkTests
{
    /// <summary>An apple's <see cref="SglFruit.fruitType"/>. The other fruits have the numbers from 1 on.</summary>
    const int Apple = 0;

    /// <summary>The fruits that <see cref="PutApples"/> puts into the lower left corner of the board, row by row from the top.</summary>
    static readonly int[][] CornerWithApples =
    [
        [2, Apple, Apple], // Y = 2
        [1, Apple, Apple], // Y = 1
        [Apple, Apple, 1], // Y = 0
    ];

    /// <summary>A path that links five of these apples. The cell (0, 0) is at the bottom left.</summary>
    static readonly Cell[] PathOfFiveApples =
    [
        new(0, 0), new(1, 0),
        new(2, 1), new(1, 0), // links another apple, and unlinks it on the way back
        new(0, 1), // isn't an apple, so it is skipped
        new(1, 1), new(2, 2), new(1, 2),
    ];

    /// <summary>A chain of three scores 100 points, and each further fruit 50 more.</summary>
    const int PointsForFiveApples = 200;

    readonly Play play = Play.Open(new FruitLinkScene()).Tap("开始").Wait(2);
    readonly FruitLinkPlayer player;

    public FruitLinkTests() => player = new(play);

    SglGameManager Game => play.Get<SglGameManager>();
    Board<SglFruit> Board => Game.board;
    List<SglFruit> Fruits => play.World.FindAll<SglFruit>();
    int Score => int.Parse(Game.scoreText.Text, NumberStyles.AllowThousands);

    /// <summary>Whether a cross on a fruit shows the child that it doesn't match the others.</summary>
    bool IsMistakeMarked => play.World.FindNode("Verdict");

    [Fact]
    public void Two_fruits_are_no_chain_and_the_game_shows_which_ones_would_fit()
    {
        PutApples();
        DragAcross(new(0, 0), new(1, 0));
        Assert.Equal(0, Score);
        Assert.DoesNotContain(Fruits, fruit => fruit.isSelected);

        play.Frames(4);
        // The two linked apples, and those beside them.
        Cell[] fittingCells = [new(0, 0), new(1, 0), new(1, 1), new(2, 1)];
        Assert.All(fittingCells, cell => Assert.True(IsPulsing(Board.PieceAt(cell)!)));
    }

    [Fact]
    public void A_chain_of_equal_neighbours_vanishes_and_scores()
    {
        PutApples();
        DragAcross(PathOfFiveApples);
        Assert.Equal(PointsForFiveApples, Score);
        // New fruits fill the gaps.
        play.Wait(2);
        Assert.Equal(Board.Cells.Count(), Board.Pieces.Count());
        Assert.Contains($"最高分：{PointsForFiveApples}", play.Texts); // the best score
    }

    [Fact]
    public void A_chain_can_be_drawn_immediately_after_a_restart_even_if_fruits_were_falling()
    {
        PutApples();
        DragAcross(PathOfFiveApples);
        Game.Play();
        PutApples();
        DragAcross(PathOfFiveApples);
        Assert.Equal(PointsForFiveApples, Score);
    }

    [Fact]
    public void Fruits_fall_only_after_the_child_has_drawn_the_next_chain()
    {
        PutThreeApplesInLowestRow();
        DragAcross(new(0, 0), new(1, 0), new(2, 0));
        // The fruits above these apples are alike, too. The child touches them at once, and draws slowly.
        play.Down(player.ScreenPositionOf(new(0, 1))).Wait(1);
        play.MoveTo(player.ScreenPositionOf(new(1, 1))).MoveTo(player.ScreenPositionOf(new(2, 1))).Up();
        Assert.Equal(220, Score); // 100 points, and 120 for the second chain in quick succession

        play.Wait(2);
        Assert.Equal(Board.Cells.Count(), Board.Pieces.Count());
    }

    [Fact]
    public void The_guide_hand_draws_a_chain_until_the_child_does()
    {
        var shownChain = WaitForShownChain();
        Assert.Equal(3, shownChain.Length);
        Assert.Single(shownChain.Select(fruit => fruit.fruitType).Distinct());

        DragAcross(player.FindChain()!);
        Assert.Equal(100, Score);
        Assert.False(play.World.FindNode("Hand"));
    }

    [Fact]
    public void If_a_chain_needs_five_fruits_the_guide_hand_always_finds_five()
    {
        Game.minMatchCount = 5;
        Game.Play();
        var shownChain = WaitForShownChain(length: 5);
        Assert.Single(shownChain.Select(fruit => fruit.fruitType).Distinct());

        PutApples();
        DragAcross(PathOfFiveApples[..^1]);
        Assert.Equal(0, Score);
        DragAcross(PathOfFiveApples);
        Assert.Equal(100, Score);
    }

    /// <summary>Waits until the guide hand has linked this many fruits, and returns them.</summary>
    SglFruit[] WaitForShownChain(int length = 3)
    {
        play.Until(() => Fruits.Count(fruit => fruit.isSelected) == length);
        return [.. Fruits.Where(fruit => fruit.isSelected)];
    }

    [Fact]
    public void After_a_tap_on_a_chains_end_the_guide_hand_draws_it_from_there()
    {
        var shownChain = WaitForShownChain();
        ChangeAllFruitsExcept(shownChain);
        var chain = player.FindChain()!; // the cells of the shown chain, because no other chain is left

        // A tap on the first fruit ends the demonstration, which then begins again.
        play.Tap(player.ScreenPositionOf(chain[0]));
        Assert.DoesNotContain(Fruits, fruit => fruit.isSelected);
        Assert.Equal(shownChain, WaitForShownChain());

        // After a tap on the last fruit, the demonstration begins there at once.
        var otherEnd = chain[^1];
        play.Tap(player.ScreenPositionOf(otherEnd)).Frames(2);
        Assert.True(Board.PieceAt(otherEnd)!.isSelected, "The guide hand doesn't begin with the tapped fruit.");
    }

    /// <summary>Changes all other fruits, so that no other chain is left.</summary>
    void ChangeAllFruitsExcept(SglFruit[] chain)
    {
        // Differences from the chain's kind. This pattern repeats over the board, so neighbours get different kinds, even diagonally.
        int[][] differences =
        [
            [1, 2],
            [3, 4],
        ];
        var chainKind = chain[0].fruitType;
        foreach (var cell in Board.Cells)
        {
            var fruit = Board.PieceAt(cell)!;
            if (chain.Contains(fruit)) continue;
            var difference = differences[cell.Y % 2][cell.X % 2];
            fruit.fruitType = (chainKind + difference) % SglFruit.KindCount;
        }
    }

    [Fact]
    public void A_single_fruit_is_no_mistake_but_two_different_ones_are()
    {
        var pairs =
            from cell in Board.Cells
            from other in Board.Cells
            where cell.IsBeside(other) && player.KindAt(cell) != player.KindAt(other)
            select new[] { cell, other };
        var differentNeighbours = pairs.First();

        play.Tap(player.ScreenPositionOf(differentNeighbours[0])).Frames(2);
        Assert.False(IsMistakeMarked);
        DragAcross(differentNeighbours);
        Assert.True(IsMistakeMarked);
    }

    [Fact]
    public void A_child_who_finds_no_chain_is_shown_one()
    {
        play.Wait(2.5f);
        var pulsingFruits = new HashSet<SglFruit>();
        for (var i = 0; i < 10; i++)
        {
            play.Wait(0.1f);
            pulsingFruits.UnionWith(Fruits.Where(IsPulsing));
        }
        Assert.Equal(3, pulsingFruits.Count);
        Assert.Single(pulsingFruits.Select(fruit => fruit.fruitType).Distinct());
    }

    [Fact]
    public void A_child_links_fruit_for_a_minute_and_the_best_score_is_saved()
    {
        var child = new SimulatedChild(play);
        child.Play(seconds: 60, () =>
        {
            if (player.FindChain() is { } chain) DragAcross(chain);
            play.Wait(3);
        });
        const string label = "最高分：";
        var bestScoreText = play.Texts.First(text => text.StartsWith(label));
        var bestScore = int.Parse(bestScoreText[label.Length..], NumberStyles.AllowThousands);
        Assert.True(bestScore >= 1000, bestScoreText);

        LeaveAndStartAgain();
        play.Wait(1);
        Assert.Contains(bestScoreText, play.Texts);
        Assert.Equal(0, Score);
    }

    [Fact]
    public void A_child_can_end_the_game_and_sees_the_final_score()
    {
        PutApples();
        DragAcross(PathOfFiveApples);
        play.Tap(Key.Escape).Wait(0.5f);
        play.Tap("结束游戏").Wait(0.1f); // The result appears at once, because the board no longer reacts.
        Assert.Contains($"最终分数: {PointsForFiveApples}", play.Texts);
        play.Tap("再玩一次").Wait(1);
        DragAcross(player.FindChain()!);
        Assert.Equal(100, Score);
    }

    [Fact]
    public void The_volumes_are_saved_and_music_that_was_switched_off_stays_off()
    {
        var settings = play.World.Settings;
        var startPage = Play.Open(new FruitLinkScene(), settings);
        startPage.Get("Music volume").Get<Slider>()!.Value = 0.2f;
        startPage.Get("Effects volume").Get<Slider>()!.Value = 0.3f;
        startPage.Tap("音乐"); // switches the music off

        var reopenedPage = Play.Open(new FruitLinkScene(), settings);
        var sound = reopenedPage.World.Sound;
        Assert.Equal(0, sound.Music.Volume);
        Assert.Equal(0.3f, sound.Effects.Volume);
        reopenedPage.Tap("音乐"); // switches the music on
        Assert.Equal(0.2f, sound.Music.Volume);
    }

    [Fact]
    public void Chains_in_quick_succession_bring_more_and_more_points()
    {
        LinkNextChain(expectedPoints: 100);
        LinkNextChain(expectedPoints: 120);
        LinkNextChain(expectedPoints: 150);
        Assert.Contains("连击 x3!", play.Texts);

        play.Wait(2); // After 3 s without a chain, the series ends.
        LinkNextChain(expectedPoints: 100);

        void LinkNextChain(int expectedPoints)
        {
            var oldScore = Score;
            DragAcross(player.FindChain()!);
            play.Wait(2);
            Assert.Equal(expectedPoints, Score - oldScore);
        }
    }

    [Fact]
    public void A_new_record_is_praised_once()
    {
        play.World.Settings.Set("SglHighScore", 250);
        LeaveAndStartAgain();
        play.Wait(2);

        // The chains form a combo. The score is 100 after the first, 220 after the second, and 370 after the third.
        var praisedChains = new List<int>();
        for (var chain = 1; chain <= 5; chain++)
        {
            PutThreeApplesInLowestRow();
            DragAcross(new(0, 0), new(1, 0), new(2, 0));
            if (play.Texts.Contains("新纪录！")) praisedChains.Add(chain);
            play.Wait(2);
        }
        Assert.Equal([3], praisedChains);
    }

    void LeaveAndStartAgain()
    {
        play.Tap(Key.Escape).Wait(0.5f); // pauses the round
        play.World.GoBack(); // leaves it, as the arrow on the screen does
        play.Wait(0.5f);
        play.Tap("开始");
    }

    /// <summary>Changes the nine fruits in the lower left corner.</summary>
    void PutApples()
    {
        for (var y = 0; y < 3; y++)
        {
            var row = CornerWithApples[2 - y];
            for (var x = 0; x < 3; x++) Board.PieceAt(new(x, y))!.fruitType = row[x];
        }
    }

    /// <summary>Changes three fruits of the lowest row into apples, and all their neighbours into other fruits.</summary>
    void PutThreeApplesInLowestRow()
    {
        for (var x = 0; x < 3; x++) Board.PieceAt(new(x, 0))!.fruitType = Apple;
        for (var x = 0; x < 4; x++) Board.PieceAt(new(x, 1))!.fruitType = 1;
        Board.PieceAt(new(3, 0))!.fruitType = 2;
    }

    static bool IsPulsing(SglFruit fruit) => fruit.Node.EffectScale > 1.02f;

    void DragAcross(params Cell[] path)
    {
        play.Down(player.ScreenPositionOf(path[0]));
        foreach (var cell in path) play.MoveTo(player.ScreenPositionOf(cell));
        play.Up();
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: player.LinkThree, Score: () => Score);
}
