using SkiaSharp;
using Whale.Vision.RedBlue;

namespace Whale.Vision.WhaleClimb;

/// <summary>A whale with a red and a blue half swims up through the gaps of one floor after the other.</summary>
public sealed class WhaleClimbScene : RedBlueScene
{
    /// <summary>Where the gaps are, in steps of the whale, so that it always stops before the middle of one.</summary>
    static readonly int[] Gaps = [-2, -1, 0, 1, 2];

    const float Step = 2;

    /// <summary>Lets the whale through when it is large, too.</summary>
    const float GapWidth = 4.4f;

    /// <summary>Units a second, and the seconds between two floors: one is past the whale before the next one comes.</summary>
    const float SinkingSpeed = 3, Interval = 4.7f;

    /// <summary>Beyond the upper edge of the tallest window, and the side edges of the widest.</summary>
    const float Top = 9, Wide = 20;

    static readonly Art Whale = Art.Icon("spouting-whale");
    static readonly Art Plus = InBubble(Signs.Plus), Minus = InBubble(Signs.Minus);

    protected override void Build()
    {
        var background = Root.AddChild("Sea").With(new Bubbles()).Add<jhcccBackgroundScroller>();
        var whale = AddWhale();
        var screens = Add<jhcccUIManager>();
        screens.selectionPanel = MeasuringPage();
        screens.gamePanel = Layer(
            screens.leftButton = HoldButton(Signs.Left, Theme.Night).At(Place.BottomLeft),
            screens.rightButton = HoldButton(Signs.Right, Theme.Night).At(Place.BottomRight),
            Drawing(new TapHint(), 230, 230).At(Place.BottomLeft),
            Drawing(new TapHint(), 230, 230).At(Place.BottomRight));
        screens.resultPanel = Popup("",
            Picture(Whale, 220),
            screens.resultText = Title(""),
            screens.restartButton = Button(Signs.Again, "再玩一次", Theme.Teal));
        Pages(screens.selectionPanel, screens.gamePanel, screens.resultPanel);

        var game = Root.AddChild("Game");
        var spawner = game.Add(new jhcccObstacleSpawner
        {
            whale = whale,
            obstacleTemplates = [.. Gaps.Select(steps => Floor(steps * Step))],
            powerUpBigTemplate = PowerUp(PowerUpType.Big, Plus),
            powerUpSmallTemplate = PowerUp(PowerUpType.Small, Minus),
            spawnY = Top,
            spawnInterval = Interval,
        });
        game.Add(new jhcccGameManager
        {
            uiManager = screens,
            whale = whale,
            spawner = spawner,
            background = background,
            bgmClip = Tunes.CalmSea,
            failClip = Sounds.Lose,
        });
    }

    jhcccWhale AddWhale()
    {
        var node = Root.AddChild("Whale").At(0, -2.5f);
        node.Add(new Body2D { Moves = Moves.ByHand });
        node.Add(new CircleCollider { IsTrigger = true, Radius = 0.65f });
        var (red, blue) = Pair.ToPart(Whale, 1.8f, node);
        return node.Add(new jhcccWhale { redWhale = red, blueWhale = blue, moveDistance = Step, moveSpeed = 8 });
    }

    static Node MeasuringPage()
    {
        var measuring = new jhcccSelectionPanel { moveSpeed = RangeGuide.Speed, modeText = Title("") };
        var page = Layer();
        (measuring.redImage, measuring.blueImage) = Pair.ToPart(Whale, 330, page);
        measuring.movingPage = page.Put(Layer(measuring.confirmButton = RangeGuide.ConfirmButton()));
        measuring.restingPage = page.Put(Layer(RangeGuide.Card(Whale, measuring.modeText), measuring.separateButton = RangeGuide.StartButton()));
        return page.With(measuring);
    }

    static Template Floor(float gap) => new($"Floor with a gap at {gap}", node =>
    {
        var (left, right) = (gap - GapWidth / 2, gap + GapWidth / 2);
        AddReef(node, -Wide, left);
        AddReef(node, right, Wide);
        var number = node.AddChild("Number").At(gap > 0 ? left - 1.2f : right + 1.2f, 0);
        number.Zoom = 0.01f;
        node.Add(new jhcccObstacle
        {
            moveSpeed = SinkingSpeed,
            floorText = number.Add(new Label { FontSize = 60, Weight = Weight.Black, Tint = Theme.Ink }),
        });
    });

    static void AddReef(Node floor, float from, float to) => floor.AddChild("Reef").At((from + to) / 2, 0)
        .With(new Reef { Size = new(to - from, 0.9f) })
        .With(new BoxCollider { IsTrigger = true });

    static Template PowerUp(PowerUpType type, Art picture) => new($"{type}", node =>
    {
        node.Sprite(picture, 1.2f);
        node.Add(new CircleCollider { IsTrigger = true });
        node.Add(new jhcccPowerUp { powerUpType = type, moveSpeed = SinkingSpeed });
    });

    static Art InBubble(Art sign) => Art.Draw(100, 100, canvas =>
    {
        using var paint = new SKPaint { Color = new(0xFFD9B4D9), IsAntialias = true };
        canvas.DrawCircle(50, 50, 48, paint);
        paint.Color = new(0xFF5A2F5A);
        canvas.DrawCircle(50, 50, 40, paint);
        sign.Paint(canvas, 20, 20, 60);
    });
}
