using SkiaSharp;
using Whale.Dichoptic.CountFruit;
using Whale.LinePuzzles.BlockAttach;
using Whale.LinePuzzles.DotLines;
using Whale.LinePuzzles.LiquidSort;
using Whale.LinePuzzles.PathConnect;
using Whale.Runners.ColourBall;
using Whale.Tests.Games;

namespace Whale.Tests.Colours;

/// <summary>Tests the games in which the child has to tell colours apart. One boy in twelve confuses red and green.</summary>
public class ColorBlindnessTests
{
    /// <summary>Colours that differ less than this are hard to tell apart. See <see cref="Light.Difference"/>.</summary>
    const float MinDifference = 0.07f;

    /// <summary>For each game, a method that returns how the objects look in a level with all of the game's colours.</summary>
    static readonly Dictionary<string, Func<IEnumerable<Look>>> LooksByGame = new()
    {
        ["BlockAttach"] = LooksOfPaint,
        ["ColourBall"] = LooksOfBalls,
        ["CountFruit"] = LooksOfAppleAndTree,
        ["DotLines"] = LooksOfDots,
        ["LiquidSort"] = LooksOfWater,
        ["PathConnect"] = LooksOfLamps,
    };

    public static TheoryData<string> Games => [.. LooksByGame.Keys];

    /// <param name="Shape">Empty if all objects of the game have the same shape.</param>
    readonly record struct Look(Color Color, string Shape = "");

    [Theory]
    [MemberData(nameof(Games))]
    public void Colour_blind_children_can_tell_objects_of_the_same_shape_apart(string game)
    {
        var looks = LooksByGame[game]().Distinct().ToArray();
        Assert.True(looks.Length > 1);

        var pairsOfSameShape =
            from first in looks
            from second in looks
            where first != second && first.Shape == second.Shape
            select (first.Color, second.Color);
        foreach (var (first, second) in pairsOfSameShape)
        {
            foreach (var blindness in ColorBlindness.All)
            {
                var difference = blindness.Difference(first, second);
                Assert.True(
                    difference >= MinDifference,
                    $"With {blindness.Name}, {HexOf(first)} and {HexOf(second)} differ by only {difference:0.000}.");
            }
        }

        static string HexOf(Color color) => $"{new SKColorF(color.R, color.G, color.B)}";
    }

    static IEnumerable<Look> LooksOfPaint() => Enum.GetValues<BColor>().Select(color => new Look(PieceBlock.ColorOf(color)));

    static IEnumerable<Look> LooksOfBalls()
    {
        var play = Play.Open(new ColourBallScene()).Tap("开始");
        return play.World.FindAll<JsTargetBall>().Select(ball => new Look(ball.ballColor));
    }

    static IEnumerable<Look> LooksOfAppleAndTree()
    {
        var play = Play.Open(new CountFruitScene()).Tap("开始");
        var apple = play.Get<ShuFruit>().Node; // It is dark at first, and has a light picture later.
        var tree = play.Get("Tree");
        return [new(ColorInMiddleOf(apple)), new(ColorInMiddleOf(tree))];
    }

    static Color ColorInMiddleOf(Node node)
    {
        var art = node.Get<Picture>()!.Art!;
        using var bitmap = SKBitmap.Decode(art.ToPng(100));
        var pixel = bitmap.GetPixel(bitmap.Width / 2, bitmap.Height / 2);
        return new(pixel.Red / 255f, pixel.Green / 255f, pixel.Blue / 255f);
    }

    static IEnumerable<Look> LooksOfDots()
    {
        const int levelWithAllColors = 7;
        var play = Play.Open(new DotLinesScene()).Tap("开始").Wait(0.5f);
        var player = new DotLinesPlayer(play);
        var child = new SimulatedChild(play);
        child.Play(600, () => player.ConnectNextDots(child), until: () => player.Level == levelWithAllColors);
        Assert.Equal(levelWithAllColors, player.Level);
        return play.World.FindAll<LiDot>().Select(dot => new Look(dot.dotColor, dot.face.HasOneEye ? "one eye" : "two eyes"));
    }

    static IEnumerable<Look> LooksOfWater()
    {
        var game = Play.Open(new LiquidSortScene()).Get<dspLevelManager>();
        game.packs.Play(pack: (int)GameMode.Hard, level: 30);
        var units = game.Level.Map.SelectMany(tube => tube);
        return units.Select(unit => new Look(new dspLiquid(unit, value: 1).Color));
    }

    static IEnumerable<Look> LooksOfLamps()
    {
        var play = Play.Open(new PathConnectScene());
        var lastPack = LevelGroup.All.Count - 1;
        var lastLevel = LevelGroup.All[lastPack].LevelCount;
        play.Get<jgdLevelManager>().groups.Play(lastPack, lastLevel);
        return play.World.FindAll<jgdGridTile>().Select(lamp => new Look(jgdGridTile.ColorOf(lamp.color)));
    }
}
