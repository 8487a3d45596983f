using SkiaSharp;
using Whale.Vision.RedBlue;

namespace Whale.Vision.WhaleClimb;

/// <summary>A whale in a red and a blue copy swims up through gaps in one floor after another.</summary>
public sealed class WhaleClimbScene : RedBlueScene
{
    /// <summary>Distance that the whale moves sideways in one step.</summary>
    const float Step = 2;

    /// <summary>
    /// The whale swims at most this far to the left or right. Even from there, two steps lead to any gap. The youngest children have no
    /// time for a third step.
    /// </summary>
    const float MaxWhaleX = 3;

    /// <summary>Horizontal positions of the gaps.</summary>
    static readonly float[] GapXs = [-3, -1.5f, 0, 1.5f, 3];

    /// <summary>Width of the gap in each floor. Even an enlarged whale fits through.</summary>
    const float GapWidth = 6.8f;

    /// <summary>Vertical position above the window, where new floors appear.</summary>
    const float Top = 9;

    /// <summary>Each floor extends this far to the left and to the right of the centre.</summary>
    const float FloorHalfWidth = 20;

    static readonly Art WhalePicture = Art.Emoji("spouting-whale");

    /// <summary>Icon of the game: a whale below a gap.</summary>
    static readonly Art GameIcon = Art.Painted(160, 100, canvas =>
    {
        float[] coralsX = [0, 28, 102, 130];
        foreach (var x in coralsX) Art.Emoji("coral").Paint(canvas, x, 4, 32);
        WhalePicture.Paint(canvas, 48, 34, 64);
    });

    // Icons of the power-ups: a whale that hardly fits into its bubble, and a tiny one.
    static readonly Art LargeWhale = InBubble(whaleSize: 78);
    static readonly Art SmallWhale = InBubble(whaleSize: 36);

    protected override void Build()
    {
        var game = Add<jhcccGameManager>();
        game.background = Root.AddChild("Sea").With(new Bubbles()).Add<jhcccBackgroundScroller>();
        game.whale = AddWhale(game);

        var spawner = Add<jhcccObstacleSpawner>();
        spawner.game = game;
        spawner.spawnY = Top;
        spawner.obstacleTemplates = [.. GapXs.Select(FloorTemplate)];
        spawner.powerUpBigTemplate = PowerUpTemplate(PowerUpType.Big, LargeWhale);
        spawner.powerUpSmallTemplate = PowerUpTemplate(PowerUpType.Small, SmallWhale);
        game.spawner = spawner;

        game.left = ControlButton(Icons.Left, Theme.Night);
        game.right = ControlButton(Icons.Right, Theme.Night);
        game.left.Pressed.Add(game.whale.MoveLeft);
        game.right.Pressed.Add(game.whale.MoveRight);

        game.selectionPanel = RangeTest.Page(
            title: "鲸鱼往上游",
            sentenceStart: "现在检查", // "Now we check". The RangeTest adds which range is checked.
            doublePictureName: "两条鲸鱼",
            art: WhalePicture,
            height: 330,
            gameIcon: GameIcon,
            createGameDemo: whaleCopies => new ClimbDemo(whaleCopies),
            startGame: game.StartGame);
        Pages(
            game.selectionPanel,
            game.gamePanel = Layer(
                game.left.At(Anchor.BottomLeft),
                game.right.At(Anchor.BottomRight)),
            game.resultPanel = Popup("",
                game.resultText = Title(""),
                Button(Icons.Again, "再玩一次", Theme.Teal, game.RestartGame)));
    }

    jhcccWhale AddWhale(jhcccGameManager game)
    {
        var node = Root.AddChild("Whale").At(0, -3);
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new CircleCollider { IsTrigger = true, Radius = 0.65f });
        // The markers are a star for one eye and a heart for the other, so that the child notices if one eye doesn't look.
        var copies = RedBluePair.WithMarkers(WhalePicture, height: 1.8f, node);
        return node.Add(new jhcccWhale
        {
            game = game,
            copies = copies,
            moveDistance = Step,
            moveSpeed = 8,
            minX = -MaxWhaleX,
            maxX = MaxWhaleX,
        });
    }

    static Template FloorTemplate(float gapX) => new($"Floor with a gap at {gapX}", node =>
    {
        var gapLeft = gapX - GapWidth / 2;
        var gapRight = gapX + GapWidth / 2;
        AddReef(node, -FloorHalfWidth, gapLeft);
        AddReef(node, gapRight, FloorHalfWidth);

        // The number of the floor stands beside the gap, on the side where more of the reef is visible.
        var numberX = gapX > 0 ? gapLeft - 1.2f : gapRight + 1.2f;
        var number = node.AddChild("Number").At(numberX, 0);
        var floorText = number.Add(new Label { FontSize = 0.6f, Weight = Weight.Black, Tint = Theme.Ink });
        node.Add(new jhcccObstacle { gapX = gapX, floorText = floorText });
    });

    static void AddReef(Node floor, float left, float right)
    {
        var reef = floor.AddChild("Reef").At((left + right) / 2, 0);
        reef.Add(new Reef { Size = new(right - left, 0.9f) });
        reef.Add(new BoxCollider2D { IsTrigger = true }); // has the size of the reef
    }

    static Template PowerUpTemplate(PowerUpType type, Art picture) => new($"{type}", node =>
    {
        node.AddPicture(picture, 1.2f);
        node.Add(new CircleCollider { IsTrigger = true });
        node.Add(new jhcccPowerUp { powerUpType = type });
    });

    /// <summary>Draws a white whale in a bubble, in colours that both eyes see.</summary>
    static Art InBubble(float whaleSize) => Art.Painted(100, 100, canvas =>
    {
        using var paint = new SKPaint { Color = new(0xFFD9B4D9), IsAntialias = true };
        canvas.DrawCircle(50, 50, 48, paint);
        paint.Color = new(0xFF5A2F5A);
        canvas.DrawCircle(50, 50, 40, paint);

        using var white = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(SKColors.White, SKBlendMode.SrcIn) };
        canvas.SaveLayer(white);
        WhalePicture.Paint(canvas, 50 - whaleSize / 2, 50 - whaleSize / 2, whaleSize);
        canvas.Restore();
    });
}
