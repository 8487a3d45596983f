namespace Whale.Media.ColouringBook;

/// <summary>Lets the child draw on the open page of the colouring book.</summary>
public sealed class GameManager : Component
{
    /// <summary>If a second finger follows the first within this many seconds, the child wants to zoom, not to fill or to stamp.</summary>
    const float PinchDelay = 0.3f;

    /// <summary>Scale of the cursor while the pointer is pressed.</summary>
    const float PressedCursorScale = 1 / 1.2f;

    /// <summary>Whether the child's strokes are smoothed into curves. Otherwise, they consist of short straight lines.</summary>
    public bool useBezier = true;

    /// <summary>
    /// Minimum distance between the positions of the pen through which a stroke runs, in page units. A page is 12 units wide. At 0.2, the
    /// strokes of a trembling hand become smoother.
    /// </summary>
    public float offsetBetweenPoints = 0.05f;

    public ShapesManager book;

    /// <summary>The page with the child's drawing.</summary>
    public DrawingContents contents;

    public Tool[] tools = [];
    public ThicknessSize[] thicknessSizes = [];
    public Button undoButton, redoButton;

    /// <summary>Label with the page number, in the selected colour.</summary>
    public Label shapeOrder;

    public CameraZoom zoom;
    public CameraDrag drag;

    /// <summary>Icon of the current tool, which follows the pointer.</summary>
    public Picture cursor;

    /// <summary>Dialog that asks whether to erase the whole page.</summary>
    public Node trashConfirmDialog;

    Tool currentTool = null!;

    /// <summary>
    /// The last selected tool that leaves marks, which all tools but the hand do. Its colours or stamps stay visible while the child pans
    /// the page.
    /// </summary>
    Tool markingTool = null!;

    ThicknessSize currentThickness = null!;

    /// <summary>The stroke that the child is drawing. Counts as false when it has ended, because it is destroyed then.</summary>
    Line? currentLine;

    /// <summary>Time at which the current touch filled an area or left a stamp, or null if it did neither.</summary>
    double? markTime;

    public bool IsDrawing => currentLine;

    /// <summary>Position of the pointer on the page, in page units.</summary>
    public Vector2 Point
    {
        get
        {
            var pointInArea = Node.Get<Box>()!.ScreenToLocal(Input.PointerPosition);
            var areaToPage = Node.LocalToWorld * contents.Node.WorldToLocal;
            return Vector2.Transform(pointInArea, areaToPage);
        }
    }

    protected override void OnStart()
    {
        foreach (var tool in tools)
        {
            tool.Button.OnClick(() => SelectTool(tool));
            if (tool.contents) PreparePalette(tool.contents);
        }
        foreach (var thickness in thicknessSizes) thickness.Button.OnClick(() => SelectThickness(thickness));
        undoButton.OnClick(contents.UnDo);
        redoButton.OnClick(contents.Redo);
        SelectThickness(thicknessSizes[1]);
        SelectTool(tools[0]);
        LoadCurrentShape();
    }

    /// <summary>Makes the buttons of a tool's colours or stamps work, and selects the first one.</summary>
    void PreparePalette(ToolPalette palette)
    {
        if (palette.Selected) return; // An earlier tool shares the palette, so it is prepared already.
        foreach (var content in palette.Node.GetAllInChildren<ToolContent>())
        {
            content.Button.OnClick(() => SelectToolContent(content));
        }
        palette.Selected = palette.Node.GetInChildren<ToolContent>()!;
    }

    // ---- Tools ----

    void SelectTool(Tool tool)
    {
        currentTool = tool;
        if (tool.contents) markingTool = tool;
        drag.isRunning = tool.feature == ToolFeature.Hand;
        tool.Button.HighlightAmong([.. tools.Select(other => other.Button)]);

        // Shows either the colours or the stamps.
        foreach (var other in tools)
        {
            if (other.contents) other.contents.Node.IsActive = other.contents == markingTool.contents;
        }

        foreach (var thickness in thicknessSizes) thickness.Button.IsInteractable = tool.feature == ToolFeature.Line;
        cursor.Tint = Color.White.WithAlpha(tool.feature == ToolFeature.Stamp ? 0.6f : 1);
        UpdateIcons();
    }

    /// <summary>Enables the hand tool only while the page is zoomed in. Without zoom, there is nothing to pan.</summary>
    void UpdateHandTool()
    {
        var hand = tools.First(tool => tool.feature == ToolFeature.Hand);
        hand.Button.IsInteractable = zoom.IsEnlarged;
        var isHandSelected = drag.isRunning;
        if (isHandSelected && !zoom.IsEnlarged) SelectTool(markingTool);
    }

    void SelectToolContent(ToolContent content)
    {
        if (currentTool != markingTool) SelectTool(markingTool);
        markingTool.contents!.Selected = content;
        UpdateIcons();
    }

    void SelectThickness(ThicknessSize thickness)
    {
        currentThickness = thickness;
        thickness.Button.HighlightAmong([.. thicknessSizes.Select(other => other.Button)]);
    }

    /// <summary>Shows the selected colour or stamp on the tools, the line widths and the page number.</summary>
    void UpdateIcons()
    {
        foreach (var tool in tools)
        {
            var icon = tool.CreateIcon();
            tool.SetPicture(icon);
            if (tool == currentTool) cursor.Art = icon;
        }

        if (!currentTool.contents) return;
        var colors = currentTool.contents.Selected.gradientColor;
        var isStamp = colors.Length == 0;
        if (isStamp) return;
        foreach (var thickness in thicknessSizes)
        {
            var dotSize = thickness.value * ThicknessSize.Enlargement;
            thickness.SetPicture(ToolLooks.Dot(dotSize, colors));
        }
        shapeOrder.Tint = Color.Hex(colors[0]);
        shapeOrder.Outline = shapeOrder.Tint == Theme.Ink ? Theme.White : Theme.Ink;
    }

    // ---- Drawing with the pointer ----

    protected override void OnPointerEnter() => cursor.Node.Show();
    protected override void OnPointerLeave() => cursor.Node.Hide();

    protected override void OnPointerPress()
    {
        var isPinch = Input.FurtherFingers.Count > 0;
        if (isPinch || !contents.IsOpen) return;
        var earlierMarkCount = contents.Count;
        // Null only for the hand.
        var content = currentTool.contents ? currentTool.contents.Selected : null;
        if (currentTool.feature == ToolFeature.Line) StartLine(content!);
        if (currentTool.feature == ToolFeature.Stamp) Stamp(content!.sprite);
        if (currentTool.feature == ToolFeature.Fill) Fill(string.Join(' ', content!.gradientColor));
        markTime = contents.Count > earlierMarkCount ? Time.Now : null;
    }

    protected override void OnPointerRelease()
    {
        if (currentLine) currentLine.AddPoint(Point); // The pointer may have moved since the last frame.
        FinishLine();
        markTime = null;
    }

    protected override void OnUpdate()
    {
        UpdateHandTool();
        if (Input.FurtherFingers.Count > 0) BeginPinch();
        if (currentLine) currentLine.AddPoint(Point);
        undoButton.IsInteractable = contents.CanUnDo;
        redoButton.IsInteractable = contents.CanRedo;
        MoveCursor();
    }

    /// <summary>Moves the cursor so that the tip of the tool is at the pointer.</summary>
    void MoveCursor()
    {
        cursor.Node.UniformScale = Input.IsPointerHeld ? PressedCursorScale : 1;
        var tipOffset = currentTool.tipOffset * cursor.Size * cursor.Node.UniformScale;
        cursor.Node.LocalPosition2D = Canvas.ScreenToCanvas(Input.PointerPosition) - tipOffset;
    }

    void StartLine(ToolContent content)
    {
        var width = currentThickness.value * currentTool.lineThicknessFactor;
        // A garland is a line whose texture is the stamp. White leaves the stamp's colours as they are.
        var emptyLine = currentTool.repeatedTexture
            ? new DrawnLine(width, currentTool.roundedEdges, Colors: ["#FFFFFF"], Points: [], Drips: [], content.sprite, useBezier)
            : new DrawnLine(width, currentTool.roundedEdges, content.gradientColor, Points: [], Drips: [], currentTool.texture, useBezier);
        // "Paint lines" are drips. A drip would show all colours of a gradient, so only a line of one colour drips.
        var hasOneColor = emptyLine.Colors.Length == 1;
        currentLine = contents.Node.AddChild("Line").Add(new Line
        {
            page = contents,
            style = emptyLine,
            offsetBetweenPoints = offsetBetweenPoints,
            createPaintLines = currentTool.createPaintLines && hasOneColor,
        });
        currentLine.AddPoint(Point);
    }

    /// <summary>Ends the line. When its component is destroyed, it adds the finished line to the page.</summary>
    void FinishLine()
    {
        if (currentLine) currentLine.Destroy();
    }

    /// <summary>Ends the stroke when a pinch begins. Also undoes what the first finger has just filled or stamped.</summary>
    void BeginPinch()
    {
        if (currentLine) currentLine.isInterrupted = true; // If the stroke is very short, it is discarded.
        FinishLine();
        var hasJustLeftMark = markTime != null && Time.Now - markTime < PinchDelay;
        if (hasJustLeftMark) contents.UnDo();
        markTime = null;
    }

    void Stamp(string emoji)
    {
        var angle = Random.Range(-15, 15);
        var stamp = contents.Add(new StampedPicture(emoji, Point.X, Point.Y, angle));
        stamp.PunchScale(1.3f);
        Sound.Play(Sounds.Place);
    }

    /// <summary>Fills the part at the pointer, unless the latest mark has just filled this part with the same colour.</summary>
    void Fill(string color)
    {
        Sound.Play(Sounds.Splash);
        var part = contents.Shape.PartAt(Point);
        if (contents.Last is FilledArea lastFill && lastFill.Color == color && lastFill.PartOn(contents.Shape) == part) return;
        var fill = contents.Add(new FilledArea(color, Point.X, Point.Y));
        fill.Add(new FadeGroup { Alpha = 0 });
        fill.FadeTo(1, 0.3f);
    }

    // ---- Pages ----

    public void NextShape() => Turn(1);
    public void PreviousShape() => Turn(-1);

    /// <summary>Turns this many pages forwards, or backwards if the number is negative. The last page is followed by the first.</summary>
    void Turn(int pages)
    {
        FinishLine();
        var pageCount = ShapesManager.shapes.Length;
        book.lastSelectedShape = (book.lastSelectedShape + pages + pageCount) % pageCount;
        Sound.Play(Sounds.Turn);
        LoadCurrentShape();
    }

    void LoadCurrentShape()
    {
        var openIndex = book.lastSelectedShape;
        contents.Open(ShapesManager.shapes[openIndex]);
        zoom.ResetZoom();
        shapeOrder.Text = $"{openIndex + 1}/{ShapesManager.shapes.Length}";
    }

    /// <summary>Erases the whole page.</summary>
    public void CleanCurrentShapeScreen()
    {
        contents.Clean();
        Sound.Play(Sounds.Whoosh);
        trashConfirmDialog.Hide();
    }

    protected override void OnQuit() => FinishLine();

    /// <summary>Closes the dialog that asks whether to erase the page. If it isn't open, returns to the album.</summary>
    protected override bool OnBack()
    {
        if (trashConfirmDialog.IsActiveInTree) trashConfirmDialog.Hide();
        else World.Load("Album");
        return true;
    }
}
