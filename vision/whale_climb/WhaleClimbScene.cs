using SkiaSharp;
using Whale.Vision.RedBlue;

namespace Whale.Vision.WhaleClimb;

/// <summary>A whale with a red and a blue half swims up through gaps in one floor after another.</summary>
public sealed class WhaleClimbScene : RedBlueScene
{
    /// <summary>Horizontal positions of the gaps, as multiples of <see cref="Step"/>.</summary>
    static readonly int[] Gaps = [-2, -1, 0, 1, 2];

    const float Step = 2;

    /// <summary>Width of the gap in each floor. Even an enlarged whale fits through.</summary>
    const float GapWidth = 6.8f;

    /// <summary>Vertical position above the window, where new floors appear.</summary>
    const float Top = 9;

    /// <summary>Each floor extends this far to the left and to the right of the centre.</summary>
    const float Wide = 20;

    static readonly Art Whale = Art.Emoji("spouting-whale");

    /// <summary>Icon of the game: a whale below a gap.</summary>
    static readonly Art Climb = Art.Draw(160, 100, canvas =>
    {
        foreach (var x in (ReadOnlySpan<float>)[0, 28, 102, 130]) Art.Emoji("coral").Paint(canvas, x, 4, 32);
        Whale.Paint(canvas, 48, 34, 64);
    });

    /// <summary>Icons of the power-ups: a whale that hardly fits into its bubble, and a tiny one.</summary>
    static readonly Art Larger = InBubble(whale: 78), Smaller = InBubble(whale: 36);

    protected override void Build()
    {
        var game = Add<jhcccGameManager>();
        game.background = Root.AddChild("Sea").With(new Bubbles()).Add<jhcccBackgroundScroller>();
        game.whale = AddWhale(game);
        game.spawner = Add<jhcccObstacleSpawner>();
        (game.spawner.game, game.spawner.spawnY) = (game, Top);
        game.spawner.obstacleTemplates = [.. Gaps.Select(steps => Floor(steps * Step))];
        (game.spawner.powerUpBigTemplate, game.spawner.powerUpSmallTemplate) = (PowerUp(PowerUpType.Big, Larger), PowerUp(PowerUpType.Small, Smaller));

        var (left, right) = (HoldButton(Icons.Left, Theme.Night), HoldButton(Icons.Right, Theme.Night));
        (game.left, game.right) = (left, right);
        left.Pressed.Add(game.whale.MoveLeft);
        right.Pressed.Add(game.whale.MoveRight);
        Pages(
            game.selectionPanel = RangeTest.Page("鲸鱼往上游", "现在检查", Whale, 330, Climb, whale => new ClimbDemo(whale), game.StartGame),
            game.gamePanel = Layer(
                left.At(Anchor.BottomLeft),
                right.At(Anchor.BottomRight)),
            game.resultPanel = Popup("",
                game.resultText = Title(""),
                Button(Icons.Again, "再玩一次", Theme.Teal, game.RestartGame)));
    }

    jhcccWhale AddWhale(jhcccGameManager game)
    {
        var node = Root.AddChild("Whale").At(0, -3);
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new CircleCollider { IsTrigger = true, Radius = 0.65f });
        return node.Add(new jhcccWhale { game = game, halves = EyePair.ToPart(Whale, 1.8f, node), moveDistance = Step, moveSpeed = 8 });
    }

    static Template Floor(float gap) => new($"Floor with a gap at {gap}", node =>
    {
        var (left, right) = (gap - GapWidth / 2, gap + GapWidth / 2);
        AddReef(node, -Wide, left);
        AddReef(node, right, Wide);
        var number = node.AddChild("Number").At(gap > 0 ? left - 1.2f : right + 1.2f, 0);
        number.UniformScale = 0.01f;
        node.Add(new jhcccObstacle
        {
            gap = gap,
            floorText = number.Add(new Label { FontSize = 60, Weight = Weight.Black, Tint = Theme.Ink }),
        });
    });

    static void AddReef(Node floor, float from, float to) => floor.AddChild("Reef").At((from + to) / 2, 0)
        .With(new Reef { Size = new(to - from, 0.9f) })
        .With(new BoxCollider2D { IsTrigger = true });

    static Template PowerUp(PowerUpType type, Art picture) => new($"{type}", node =>
    {
        node.AddPicture(picture, 1.2f);
        node.Add(new CircleCollider { IsTrigger = true });
        node.Add(new jhcccPowerUp { powerUpType = type });
    });

    static Art InBubble(float whale) => Art.Draw(100, 100, canvas =>
    {
        using var paint = new SKPaint { Color = new(0xFFD9B4D9), IsAntialias = true };
        canvas.DrawCircle(50, 50, 48, paint);
        paint.Color = new(0xFF5A2F5A);
        canvas.DrawCircle(50, 50, 40, paint);
        using var white = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(SKColors.White, SKBlendMode.SrcIn) };
        canvas.SaveLayer(white);
        Whale.Paint(canvas, 50 - whale / 2, 50 - whale / 2, whale);
        canvas.Restore();
    });
}
