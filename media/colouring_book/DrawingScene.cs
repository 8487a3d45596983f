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

    /// <summary>Size of the paper in screen points: the page (<see cref="Shape"/>) with a white border.</summary>
    static readonly Vector2 PaperSize = Shape.Size * Unit + new Vector2(32);

    /// <summary>
    /// Offset of a tool's tip from the centre of its icon, as a fraction of the icon's size. The tip is at the lower left.
    /// </summary>
    static readonly Vector2 TipOffset = new(-0.38f, -0.38f);

    static readonly string[] PaletteColors =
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

    /// <summary>Line widths in page units.</summary>
    static readonly float[] LineWidths = [0.1f, 0.22f, 0.45f];

    /// <summary>For the cursor and for buttons that get their icon later, or none.</summary>
    static readonly Art NoIcon = Art.Svg(1, 1, "");

    protected override SoundClip Music => Tunes.Lullaby;

    protected override void Build()
    {
        // Horizontal distance from the centre of the screen to the buttons. They are halfway between the edges of the paper and the screen.
        var sideX = (PaperSize.X / 2 + Screen.Size.X / 2) / 2;

        // The page
        var paper = Drawing(new RoundedPanel { Radius = 44, HasShadow = true }, PaperSize.X, PaperSize.Y).At(0, PageY);
        var area = paper.AddElement(Drawing(new RoundedPanel { Radius = 0 }, Shape.Size.X * Unit, Shape.Size.Y * Unit));
        area.Node.Add<ClipToBox>();
        var sheet = area.Node.AddChild("Sheet"); // can be larger than the area when the child zooms in
        sheet.UniformScale = Unit;
        var contents = Contents(sheet, LoadingRing.On(area));

        // The tools and the zoom on the left
        var rainbowButton = EmojiButton("rainbow", new ToolContent { gradientColor = Rainbow });
        var colorPalette = Palette([.. PaletteColors.Select(ColorButton), rainbowButton]);
        var stampPalette = Palette([.. Stamps.Select(StampButton)]);
        var tools = Tools(colorPalette, stampPalette);
        ThicknessSize[] widths = [.. LineWidths.Select(WidthButton)];
        var zoomOutButton = Small(Button(Icons.Minus));
        var zoomInButton = Small(Button(Icons.Plus));
        var wholePageButton = Small(Button(Art.Emoji("magnifying-glass-tilted-left"), Theme.White)).Named("Whole page");
        var zoomButtons = Tight(Row(zoomOutButton, wholePageButton, zoomInButton));
        var toolGrid = Tight(Grid(columns: 2, [.. tools]));
        var widthRow = Tight(Row([.. widths]));
        Tight(Column(toolGrid, widthRow, zoomButtons)).At(-sideX, PageY);

        // The colours or stamps on the right, with undo and redo below
        var undoButton = Button(Icons.Undo, Theme.Teal);
        var redoButton = Button(Icons.Redo, Theme.Teal);
        colorPalette.At(sideX, 34);
        stampPalette.At(sideX, 34);
        Row(undoButton, redoButton).At(sideX, -430);

        // The buttons at the top
        var previousButton = Button(Icons.Left).WithKey(Key.Left);
        var pageNumber = Banner("", Theme.White);
        pageNumber.FontSize = 80;
        var nextButton = Button(Icons.Right).WithKey(Key.Right);
        var albumButton = Button(Art.Emoji("open-book"), Theme.White);
        var eraseButton = Button(Art.Emoji("wastebasket"), Theme.White);
        Row(albumButton, previousButton, pageNumber, nextButton, eraseButton).At(Anchor.Top);

        // The question whether to erase the page
        var confirmButton = Button(Art.Emoji("wastebasket"), Theme.Red);
        var cancelButton = Button(Icons.Cross, Theme.Grey);
        var question = Popup("全部擦掉吗？", Picture(Art.Emoji("wastebasket"), 240), Row(confirmButton, cancelButton));
        question.Hide();

        var cursor = Picture(NoIcon, 150);
        cursor.Node.Hide();
        var zoom = area.Node.Add(new CameraZoom { sheet = sheet, zoomInButton = zoomInButton, zoomOutButton = zoomOutButton });
        // The book already exists if the child comes from the album.
        var book = World.Find<ShapesManager>() ?? Add<ShapesManager>();
        var game = area.Node.Add(new GameManager
        {
            book = book,
            zoom = zoom,
            drag = area.Node.Add(new CameraDrag { zoom = zoom }),
            contents = contents,
            tools = tools,
            thicknessSizes = widths,
            undoButton = undoButton,
            redoButton = redoButton,
            shapeOrder = pageNumber,
            cursor = cursor,
            trashConfirmDialog = question,
        });
        MagnifyingGlass(sheet, game).At(-sideX, 50);

        previousButton.Clicked.Add(game.PreviousShape);
        nextButton.Clicked.Add(game.NextShape);
        albumButton.Clicked.Add(() => World.Load("Album"));
        eraseButton.Clicked.Add(question.Show);
        confirmButton.Clicked.Add(game.CleanCurrentShapeScreen);
        cancelButton.Clicked.Add(question.Hide);
        wholePageButton.Clicked.Add(zoom.ResetZoom);
    }

    static DrawingContents Contents(Node sheet, Node loadingRing)
    {
        // From back to front. The older marks are "dry", which means that they are merged into one picture. Each of the latest marks has
        // its own node.
        var olderMarks = sheet.AddChild("Older marks");
        var latestMarks = sheet.AddChild("Latest marks");
        var outline = sheet.AddChild("Outline");
        return latestMarks.Add(new DrawingContents
        {
            DryMarksPicture = olderMarks.Add(new Picture { Size = Shape.Size }),
            Outline = outline,
            LoadingRing = loadingRing,
        });
    }

    // ---- Tools ----

    static Tool[] Tools(ToolPalette colors, ToolPalette stamps) =>
    [
        ToolButton(new()
        {
            iconFor = color => ToolLooks.Bucket(color!.gradientColor),
            contents = colors,
            tipOffset = TipOffset,
            feature = ToolFeature.Fill,
        }),
        ToolButton(new()
        {
            iconFor = color => ToolLooks.Pencil(color!.gradientColor),
            contents = colors,
            tipOffset = TipOffset,
        }),
        ToolButton(new()
        {
            iconFor = color => ToolLooks.Crayon(color!.gradientColor),
            contents = colors,
            tipOffset = TipOffset,
            texture = "crayon",
            lineThicknessFactor = 1.6f,
        }),
        ToolButton(new()
        {
            iconFor = color => ToolLooks.Marker(color!.gradientColor),
            contents = colors,
            tipOffset = TipOffset,
            lineThicknessFactor = 1.6f,
        }),
        ToolButton(new()
        {
            iconFor = color => ToolLooks.Brush(color!.gradientColor),
            contents = colors,
            tipOffset = TipOffset,
            texture = "brush",
            lineThicknessFactor = 2,
            createPaintLines = true, // drips of paint
        }),
        ToolButton(new()
        {
            iconFor = stamp => Art.Emoji(stamp!.sprite),
            contents = stamps,
            feature = ToolFeature.Stamp,
        }),
        ToolButton(new()
        {
            iconFor = stamp => ToolLooks.Garland(stamp!.sprite),
            contents = stamps,
            repeatedTexture = true,
            roundedEdges = false,
            lineThicknessFactor = 3,
        }),
        ToolButton(new()
        {
            iconFor = _ => Art.Emoji("hand-with-fingers-splayed"),
            feature = ToolFeature.Hand,
        }),
    ];

    static Tool ToolButton(Tool tool)
    {
        var button = PictureButton(NoIcon).Sized(162, 120);
        button.Node.Get<Layout>()!.Padding = new(14);
        button.Node.GetInChildren<Picture>()!.Sized(92, 92);
        return button.Node.Add(tool);
    }

    /// <summary>The magnifying glass. It appears in front of the tools while the child draws a line.</summary>
    static Node MagnifyingGlass(Node sheet, GameManager game)
    {
        var frame = Drawing(new RoundedPanel { Radius = 60, HasShadow = true }, 364, 600);
        var glass = frame.AddElement(Drawing(new RoundedPanel { Radius = 0 }, 324, 560)).Node.Add<ClipToBox>().Node;
        var enlargedPage = glass.AddChild("Enlarged page").Add(new Magnifier { Target = sheet });
        return frame.Node.Add(new CursorZoomCamera { game = game, enlargedPage = enlargedPage }).Node;
    }

    // ---- Small buttons ----

    /// <summary>Puts the buttons of all colours or stamps into a grid.</summary>
    static ToolPalette Palette(Button[] buttons) => Tight(Grid(columns: 3, [.. buttons])).Add<ToolPalette>();

    static Button ColorButton(string color) =>
        Small(Button(NoIcon, Color.Hex(color))).With(new ToolContent { gradientColor = [color] });

    static Button StampButton(string emoji) => EmojiButton(emoji, new ToolContent { sprite = emoji });

    static Button EmojiButton(string emoji, ToolContent content) =>
        Small(Button(Art.Emoji(emoji), Theme.White)).With(content);

    static ThicknessSize WidthButton(float width) =>
        Small(Button(NoIcon, Theme.White)).Node.Add(new ThicknessSize { value = width });

    static Button Small(Button button)
    {
        button.Node.Get<Layout>()!.Padding = new(14);
        return button.Sized(ButtonSize, ButtonSize);
    }

    /// <summary>Reduces the gaps in a row, a column or a grid.</summary>
    static Node Tight(Node layout)
    {
        layout.Get<Layout>()!.Gap = new(12, 20);
        return layout;
    }
}
