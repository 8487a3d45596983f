using Whale.Media.Film;

namespace Whale.Media.ColouringBook;

/// <summary>A page of the colouring book, with tools and colours beside it.</summary>
public sealed class DrawingScene : GameScene
{
    /// <summary>Number of screen points per page unit.</summary>
    const float Unit = 94;

    /// <summary>Vertical position of the page's centre. It leaves room for the buttons above.</summary>
    const float PageY = -83;

    /// <summary>Side length of a small button in screen points, chosen so that three of them are as wide as two tool buttons.</summary>
    const float ButtonSize = 104;

    static readonly Vector2 Paper = Shape.Size * Unit + new Vector2(32);

    static readonly Vector2 Tip = new(-0.38f, -0.38f);

    static readonly string[] Colours =
    [
        "#F8312F", "#FF822D", "#FFD23F", "#C3EF3C", "#35B84B", "#2EC4B6", "#6FD0FF", "#2F7CF0", "#8D65C5",
        "#FF70A5", "#FFCFA3", "#8A5A3C", "#22385C", "#FFFFFF",
    ];

    static readonly string[] Rainbow = ["#F8312F", "#FF822D", "#FFD23F", "#35B84B", "#2F7CF0", "#8D65C5"];

    static readonly string[] Stamps =
    [
        "star", "red-heart", "sun", "cloud", "cherry-blossom", "butterfly", "four-leaf-clover", "snowflake", "balloon",
        "strawberry", "paw-prints", "crown", "fish", "musical-note", "smiling-face-with-sunglasses",
    ];

    static readonly Art NoIcon = Art.Svg(1, 1, "");

    protected override SoundClip Music => Tunes.Lullaby;

    protected override void Build()
    {
        // Horizontal distance from the centre of the screen to the buttons beside the page.
        var side = (Screen.Size.X + Paper.X) / 4;
        var paper = Drawing(new RoundedPanel { Radius = 44, HasShadow = true }, Paper.X, Paper.Y).At(0, PageY);
        var area = paper.AddElement(Drawing(new RoundedPanel { Radius = 0 }, Shape.Size.X * Unit, Shape.Size.Y * Unit));
        var sheet = area.Node.Add<ClipToBox>().Node.AddChild("Sheet");
        sheet.UniformScale = Unit;
        var (dry, marks, outline) = (sheet.AddChild("Dry marks"), sheet.AddChild("Marks"), sheet.AddChild("Outline"));
        var contents = marks.Add(new DrawingContents
        {
            DryMarks = dry.Add(new Picture { Size = Shape.Size }),
            Outline = outline,
            LoadingRing = LoadingRing.On(area),
        });

        var colours = Choice([.. Colours.Select(Colour), Content(Small(Button(Art.Emoji("rainbow"), Theme.White)), new() { gradientColor = Rainbow })]);
        var stamps = Choice([.. Stamps.Select(emoji => Content(Small(Button(Art.Emoji(emoji), Theme.White)), new() { sprite = emoji }))]);
        Tool[] tools =
        [
            Tool(new() { look = content => ToolLooks.Bucket(content!.gradientColor), contents = colours, tip = Tip, feature = ToolFeature.Fill }),
            Tool(new() { look = content => ToolLooks.Pencil(content!.gradientColor), contents = colours, tip = Tip }),
            Tool(new() { look = content => ToolLooks.Crayon(content!.gradientColor), contents = colours, tip = Tip, texture = "crayon", lineThicknessFactor = 1.6f }),
            Tool(new() { look = content => ToolLooks.Marker(content!.gradientColor), contents = colours, tip = Tip, lineThicknessFactor = 1.6f, roundedEdges = false }),
            Tool(new() { look = content => ToolLooks.Brush(content!.gradientColor), contents = colours, tip = Tip, texture = "brush", lineThicknessFactor = 2, createPaintLines = true }),
            Tool(new() { look = content => Art.Emoji(content!.sprite), contents = stamps, feature = ToolFeature.Stamp }),
            Tool(new() { look = content => ToolLooks.Garland(content!.sprite), contents = stamps, repeatedTexture = true, lineThicknessFactor = 3 }),
            Tool(new() { look = _ => Art.Emoji("hand-with-fingers-splayed"), feature = ToolFeature.Hand }),
        ];
        var widths = new[] { 0.1f, 0.22f, 0.45f }.Select(Width).ToArray();
        var (smaller, larger) = (Small(Button(Icons.Minus)), Small(Button(Icons.Plus)));
        var glass = Small(Button(Art.Emoji("magnifying-glass-tilted-left"), Theme.White)).Named("Whole page");
        Tight(Column(Tight(Grid(2, [.. tools])), Tight(Row([.. widths])), Tight(Row(smaller, glass, larger)))).At(-side, PageY);

        var (undo, redo) = (Button(Icons.Undo, Theme.Teal), Button(Icons.Redo, Theme.Teal));
        colours.At(side, 34);
        stamps.At(side, 34);
        Row(undo, redo).At(side, -430);

        var (before, number, next) = (Button(Icons.Left).WithKey(Key.Left), Banner("", Theme.White), Button(Icons.Right).WithKey(Key.Right));
        var (album, bin) = (Button(Art.Emoji("open-book"), Theme.White), Button(Art.Emoji("wastebasket"), Theme.White));
        number.FontSize = 80;
        Row(album, before, number, next, bin).At(Anchor.Top);

        var (yes, no) = (Button(Art.Emoji("wastebasket"), Theme.Red), Button(Icons.Cross, Theme.Grey));
        var question = Popup("全部擦掉吗？", Picture(Art.Emoji("wastebasket"), 240), Row(yes, no));
        question.Hide();

        var cursor = Picture(Art.Emoji("star"), 150);
        cursor.Node.Hide();
        var zoom = area.Node.Add(new CameraZoom { sheet = sheet, zoomInButton = larger, zoomOutButton = smaller });
        var game = area.Node.Add(new GameManager
        {
            book = World.Find<ShapesManager>() ?? Add<ShapesManager>(),
            zoom = zoom,
            drag = area.Node.Add(new CameraDrag { zoom = zoom }),
            contents = contents,
            tools = tools,
            thicknessSizes = widths,
            undoButton = undo,
            redoButton = redo,
            shapeOrder = number,
            cursor = cursor,
            trashConfirmDialog = question,
        });
        Magnifier(sheet, game).At(-side, 50);

        before.Clicked.Add(game.PreviousShape);
        next.Clicked.Add(game.NextShape);
        album.Clicked.Add(() => World.Load("Album"));
        bin.Clicked.Add(question.Show);
        yes.Clicked.Add(game.CleanCurrentShapeScreen);
        no.Clicked.Add(question.Hide);
        glass.Clicked.Add(zoom.ResetZoom);
    }

    static Tool Tool(Tool tool)
    {
        var button = Tile(NoIcon).Sized(162, 120);
        button.Node.Get<Layout>()!.Padding = new(14);
        button.Node.GetInChildren<Picture>()!.Sized(92, 92);
        return button.Node.Add(tool);
    }

    /// <summary>The magnifying glass. It appears in front of the tools while the child draws a line.</summary>
    static Node Magnifier(Node sheet, GameManager game)
    {
        var frame = Drawing(new RoundedPanel { Radius = 60, HasShadow = true }, 364, 600);
        var glass = frame.AddElement(Drawing(new RoundedPanel { Radius = 0 }, 324, 560)).Node.Add<ClipToBox>().Node;
        var lens = glass.AddChild("Lens").Add(new Magnifier { Target = sheet });
        return frame.Node.Add(new CursorZoomCamera { game = game, lens = lens }).Node;
    }

    static ToolContents Choice(params ReadOnlySpan<Entity> buttons) => Tight(Grid(3, buttons)).Add<ToolContents>();

    static Node Tight(Node layout)
    {
        layout.Get<Layout>()!.Gap = new(12, 20);
        return layout;
    }

    static Button Small(Button button)
    {
        button.Node.Get<Layout>()!.Padding = new(14);
        return button.Sized(ButtonSize, ButtonSize);
    }

    static Button Colour(string color) => Content(Small(Button(NoIcon, Color.Hex(color))), new() { gradientColor = [color] });

    static Button Content(Button button, ToolContent content) => button.With(content);

    static ThicknessSize Width(float value) => Small(Button(NoIcon, Theme.White)).Node.Add(new ThicknessSize { value = value });
}
