namespace Whale.Media.ColouringBook;

/// <summary>Lets the child draw on the open page of the colouring book.</summary>
public sealed class GameManager : Component
{
    /// <summary>If a second finger follows the first within this many seconds, the child wants to zoom, not to fill or to stamp.</summary>
    const float PinchDelay = 0.3f;

    public ShapesManager book;
    public DrawingContents contents;
    public Tool[] tools = [];
    public ThicknessSize[] thicknessSizes = [];
    public Button undoButton, redoButton;
    public Label shapeOrder;

    public CameraZoom zoom;
    public CameraDrag drag;

    /// <summary>Icon of the current tool, which follows the pointer.</summary>
    public Picture cursor;

    /// <summary>Dialog that asks whether to erase the whole page.</summary>
    public Node trashConfirmDialog;

    Tool currentTool = null!;

    /// <summary>The last selected tool other than the hand. Its colours stay visible while the child pans the page.</summary>
    Tool pen = null!;

    ThicknessSize currentThickness = null!;
    Line? currentLine;

    /// <summary>Time at which the current touch filled an area or left a stamp, or null if it did neither.</summary>
    double? markTime;

    public bool IsDrawing => currentLine;

    /// <summary>Position of the pointer on the page, in page units.</summary>
    public Vector2 Point => Vector2.Transform(Node.Get<Box>()!.ScreenToLocal(Input.PointerPosition), Node.LocalToWorld * contents.Node.WorldToLocal);

    protected override void OnStart()
    {
        foreach (var tool in tools)
        {
            tool.Node.Get<Button>()!.OnClick(() => SelectTool(tool));
            if (!tool.contents || tool.contents.Selected) continue;
            foreach (var content in tool.contents.Node.GetAllInChildren<ToolContent>()) content.Node.Get<Button>()!.OnClick(() => SelectToolContent(content));
            tool.contents.Selected = tool.contents.Node.GetInChildren<ToolContent>()!;
        }
        foreach (var thickness in thicknessSizes) thickness.Node.Get<Button>()!.OnClick(() => SelectThickness(thickness));
        undoButton.OnClick(contents.UnDo);
        redoButton.OnClick(contents.Redo);
        SelectThickness(thicknessSizes[1]);
        SelectTool(tools[0]);
        LoadCurrentShape();
    }

    // ---- Tools ----

    void SelectTool(Tool tool)
    {
        currentTool = tool;
        if (tool.contents) pen = tool;
        drag.isRunning = tool.feature == ToolFeature.Hand;
        tool.Node.Get<Button>().ChooseInsteadOf([.. tools.Select(other => other.Node.Get<Button>()!)]);
        foreach (var other in tools)
            if (other.contents) other.contents.Node.IsActive = other.contents == pen.contents;
        foreach (var thickness in thicknessSizes) thickness.Node.Get<Button>()!.IsInteractable = tool.feature == ToolFeature.Line;
        cursor.Tint = Color.White.WithAlpha(tool.feature == ToolFeature.Stamp ? 0.6f : 1);
        ShowTools();
    }

    /// <summary>Enables the hand tool only while the page is zoomed in. Without zoom, there is nothing to pan.</summary>
    void OfferHand()
    {
        tools.First(tool => tool.feature == ToolFeature.Hand).Node.Get<Button>()!.IsInteractable = zoom.IsEnlarged;
        if (drag.isRunning && !zoom.IsEnlarged) SelectTool(pen);
    }

    void SelectToolContent(ToolContent content)
    {
        if (currentTool != pen) SelectTool(pen);
        pen.contents!.Selected = content;
        ShowTools();
    }

    void SelectThickness(ThicknessSize thickness)
    {
        currentThickness = thickness;
        thickness.Node.Get<Button>().ChooseInsteadOf([.. thicknessSizes.Select(other => other.Node.Get<Button>()!)]);
    }

    /// <summary>Updates the tools' icons to match the selected colour or stamp.</summary>
    void ShowTools()
    {
        foreach (var tool in tools)
        {
            var look = tool.Look;
            tool.SetPicture(look);
            if (tool == currentTool) cursor.Art = look;
        }
        if (!currentTool.contents || currentTool.contents.Selected.gradientColor is not [_, ..] colors) return;
        foreach (var thickness in thicknessSizes) thickness.SetPicture(ToolLooks.Dot(thickness.value * ThicknessSize.Enlargement, colors));
        shapeOrder.Tint = Color.Hex(colors[0]);
        shapeOrder.Outline = shapeOrder.Tint == Theme.Ink ? Theme.White : Theme.Ink;
    }

    // ---- Drawing with the pointer ----

    protected override void OnPointerEnter() => cursor.Node.Show();
    protected override void OnPointerLeave() => cursor.Node.Hide();

    protected override void OnPointerPress()
    {
        if (Input.FurtherFingers.Count > 0 || !contents.IsOpen) return;
        var (content, marks) = (currentTool.contents ? currentTool.contents.Selected : null, contents.Count);
        if (currentTool.feature == ToolFeature.Line) StartLine(content!);
        if (currentTool.feature == ToolFeature.Stamp) Stamp(content!.sprite);
        if (currentTool.feature == ToolFeature.Fill) Fill(string.Join(' ', content!.gradientColor));
        markTime = contents.Count > marks ? Time.Now : null;
    }

    protected override void OnPointerRelease()
    {
        if (currentLine) currentLine.AddPoint(Point); // The pointer may have moved since the last frame.
        FinishLine();
        markTime = null;
    }

    protected override void OnUpdate()
    {
        OfferHand();
        if (Input.FurtherFingers.Count > 0) BeginPinch();
        if (currentLine) currentLine.AddPoint(Point);
        undoButton.IsInteractable = contents.CanUnDo;
        redoButton.IsInteractable = contents.CanRedo;
        cursor.Node.UniformScale = Input.IsPointerDown ? 1 / 1.2f : 1;
        cursor.Node.LocalPosition2D = Canvas.ScreenToCanvas(Input.PointerPosition) - currentTool.tip * cursor.Size * cursor.Node.UniformScale;
    }

    void StartLine(ToolContent content)
    {
        var width = currentThickness.value * currentTool.lineThicknessFactor;
        var pen = currentTool.repeatedTexture
            ? new DrawnLine(width, false, ["#FFFFFF"], [], [], content.sprite)
            : new DrawnLine(width, currentTool.roundedEdges, content.gradientColor, [], [], currentTool.texture);
        currentLine = contents.Node.AddChild("Line").Add(new Line
        {
            page = contents,
            pen = pen,
            createPaintLines = currentTool.createPaintLines && pen.Colors.Length == 1,
        });
        currentLine.AddPoint(Point);
    }

    void FinishLine()
    {
        if (currentLine) currentLine.Destroy();
    }

    /// <summary>Ends the stroke when a pinch begins. Also undoes what the first finger has just filled or stamped.</summary>
    void BeginPinch()
    {
        if (currentLine) currentLine.isInterrupted = true;
        FinishLine();
        if (Time.Now - markTime < PinchDelay) contents.UnDo();
        markTime = null;
    }

    void Stamp(string emoji)
    {
        var stamp = contents.Add(new StampedPicture(emoji, Point.X, Point.Y, Random.Range(-15, 15)));
        stamp.PunchScale(1.3f);
        Sound.Play(Sounds.Place);
    }

    void Fill(string color)
    {
        Sound.Play(Sounds.Splash);
        var part = contents.Shape.PartAt(Point);
        if (contents.Last is FilledArea last && last.Color == color && contents.Shape.PartAt(new(last.X, last.Y)) == part) return;
        var fill = contents.Add(new FilledArea(color, Point.X, Point.Y));
        fill.Add(new Group { Alpha = 0 });
        fill.FadeTo(1, 0.3f);
    }

    // ---- Pages ----

    public void NextShape() => Turn(1);
    public void PreviousShape() => Turn(-1);

    void Turn(int step)
    {
        FinishLine();
        book.lastSelectedShape = (book.lastSelectedShape + step + ShapesManager.shapes.Length) % ShapesManager.shapes.Length;
        Sound.Play(Sounds.Turn);
        LoadCurrentShape();
    }

    void LoadCurrentShape()
    {
        var index = book.lastSelectedShape;
        contents.Open(ShapesManager.shapes[index]);
        zoom.ResetZoom();
        shapeOrder.SetText($"{index + 1}/{ShapesManager.shapes.Length}");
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
