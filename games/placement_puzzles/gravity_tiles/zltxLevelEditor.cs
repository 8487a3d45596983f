namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>
/// Lets the child draw a level with tiles. Each change is saved as a draft, with which the editor opens the next time. Saving the level
/// deletes the draft.
/// </summary>
public sealed class zltxLevelEditor : Component
{
    const string DraftSetting = "Draft";
    const string LevelSaved = "关卡保存成功！";

    /// <summary>Index of the spikes in <see cref="toolButtons"/>.</summary>
    const int SpikeTool = (int)TileType.Spike - 1;

    /// <summary>Index of the eraser in <see cref="toolButtons"/>.</summary>
    const int Eraser = 4;

    readonly Level level = new();
    readonly Dictionary<Cell, Node> tiles = [];

    /// <summary>Follows the pointer, and shows a preview of the selected tile.</summary>
    public Node preview;

    /// <summary>One button for each <see cref="TileType"/> except <see cref="TileType.Empty"/>, followed by the eraser.</summary>
    public Button[] toolButtons = [];

    public Button rotateSpikesButton, saveButton;
    public Label saveText, message;

    /// <summary>Number of the level that the child is drawing.</summary>
    int curLevel;

    /// <summary>Whether the child has saved the level, and changed nothing since.</summary>
    bool isSaved;

    /// <summary>Index of the selected button in <see cref="toolButtons"/>.</summary>
    int selectedTile;

    /// <summary>Rotation of new spikes, in clockwise quarter turns.</summary>
    int rotation;

    /// <summary>The kind of tile that the child has selected. Invalid if the eraser is selected.</summary>
    TileType SelectedType => (TileType)(selectedTile + 1);

    /// <summary>Rotation of the selected tile, in clockwise quarter turns. Only spikes can be turned.</summary>
    int RotationOfSelectedTile => SelectedType == TileType.Spike ? rotation : 0;

    protected override void OnStart()
    {
        curLevel = LevelShelf.CountOf(World) + 1;
        saveText.Text = $"Save as: <b>LEVEL {curLevel}</b>";
        for (var i = 0; i < toolButtons.Length; i++)
        {
            var tool = i;
            toolButtons[i].OnPress(() => SelectTile(tool));
        }
        rotateSpikesButton.OnPress(Turn);
        // Saving waits until the button is released, so that a child who has pressed it by mistake can still slide off.
        saveButton.OnClick(SaveLevel);
        preview.Add(new Picture { Tint = Color.White.WithAlpha(0.5f), Order = 3 });
        SelectTile(0);
        message.Node.Hide();

        var draft = Level.Read(Settings.GetText(DraftSetting), Log);
        foreach (var (cell, type, turns) in draft.Tiles) AddTile(cell, type, turns);
    }

    void SelectTile(int tool)
    {
        selectedTile = tool;
        toolButtons[tool].HighlightAmong(toolButtons);
        preview.SetPicture(tool == Eraser ? Art.Emoji("sponge") : PictureOf(SelectedType));
        preview.LocalAngle = RotationOfSelectedTile * -90;
    }

    Art PictureOf(TileType type)
    {
        var template = zltxPool.GetTile(type);
        var sample = template.CreateOutsideScene(World);
        return sample.GetInChildren<Picture>()!.Art!;
    }

    void Turn()
    {
        rotation = (rotation + 1) % 4;
        preview.LocalAngle = RotationOfSelectedTile * -90;
        var spikeIcon = toolButtons[SpikeTool].Icon().Node;
        spikeIcon.LocalAngle = rotation * -90;
    }

    protected override void OnUpdate()
    {
        var cell = CellAt(Input.PointerPosition);
        preview.Position2D = new(cell.X, cell.Y);
        preview.IsActive = Level.IsOnBoard(cell) && !World.Pointer.IsOverUI;
        if (World.Pointer.IsOverUI) return;

        var isRightButtonHeld = Input.IsHeld(Key.RightMouseButton);
        if (!Input.IsPointerHeld && !isRightButtonHeld) return;
        var isErasing = isRightButtonHeld || selectedTile == Eraser;
        // A fast pointer passes several cells in one frame.
        foreach (var point in Input.PointerPath.Append(Input.PointerPosition))
        {
            if (isErasing) DeleteTile(CellAt(point));
            else PlaceTile(CellAt(point));
        }
    }

    Cell CellAt(Vector2 screenPoint)
    {
        var position = World.Viewport.ScreenToWorld(screenPoint);
        return new((int)MathF.Round(position.X), (int)MathF.Round(position.Y));
    }

    void PlaceTile(Cell cell)
    {
        if (!Level.IsOnBoard(cell) || level[cell] != TileType.Empty) return;
        if (SelectedType == TileType.Player && level.Start != null)
        {
            ShowMessage("只能放置一个玩家起始点！");
            return;
        }
        if (SelectedType == TileType.EndFlag && level.Flag != null)
        {
            ShowMessage("只能放置一个结束标志！");
            return;
        }

        AddTile(cell, SelectedType, turns: RotationOfSelectedTile);
        tiles[cell].PunchScale();
        Sound.Play(Sounds.Place);
        SaveDraft();
    }

    void AddTile(Cell cell, TileType type, int turns)
    {
        level.Put(cell, type, turns);
        var template = zltxPool.GetTile(type);
        var tile = template.Instantiate(Node, new Vector3(cell.X, cell.Y, 0));
        tile.LocalAngle = turns * -90;
        tiles[cell] = tile;
    }

    void DeleteTile(Cell cell)
    {
        if (!tiles.Remove(cell, out var tile)) return;
        level.Clear(cell);
        tile.Destroy();
        Sound.Play(Sounds.Pop);
        SaveDraft();
    }

    void SaveDraft()
    {
        isSaved = false;
        Settings.Set(DraftSetting, level.ToText());
        Settings.Save();
    }

    void SaveLevel()
    {
        if (isSaved)
        {
            // Many children tap twice. The second tap must not look like a failure.
            ShowMessage(LevelSaved, isGood: true);
            return;
        }

        var problem = FindProblem();
        if (problem != null)
        {
            ShowMessage(problem);
            SelectMissingTile();
            return;
        }
        if (!LevelShelf.Save(World, curLevel, level))
        {
            ShowMessage("保存失败");
            return;
        }

        isSaved = true;
        Settings.Delete(DraftSetting);
        Settings.Save();
        ShowMessage(LevelSaved, isGood: true);
        Celebrate();
    }

    /// <summary>Returns the reason why the level can't be saved, or null if it can.</summary>
    string? FindProblem()
    {
        if (level.Start == null) return "无法保存关卡：缺少玩家起始点！";
        if (level.Flag == null) return "无法保存关卡：缺少结束标志！";
        if (level.Solve() == null) return "小家伙走不到小旗那里！";
        // A saved level is never replaced. The changed one stays in the draft, and so becomes the next level.
        var isNumberTaken = LevelShelf.CountOf(World) >= curLevel;
        return isNumberTaken ? "文件已存在" : null;
    }

    /// <summary>Selects the tile that the level still needs, if any, so that a child who can't read the message sees which one it is.</summary>
    void SelectMissingTile()
    {
        if (level.Start == null) Select(TileType.Player);
        else if (level.Flag == null) Select(TileType.EndFlag);

        void Select(TileType type)
        {
            var tool = (int)type - 1;
            SelectTile(tool);
            toolButtons[tool].PunchScale();
        }
    }

    /// <summary>
    /// Shows a message. Does nothing if it is already visible, because a finger that stays on a cell causes the same message in every
    /// frame.
    /// </summary>
    void ShowMessage(string text, bool isGood = false)
    {
        if (message.Node.IsActive && message.Text == text) return;
        Sound.Play(isGood ? Sounds.Right : Sounds.Wrong);
        message.Text = text;
        message.ShowBriefly();
    }

    protected override bool OnBack()
    {
        World.Load(GravityTilesScene.Name);
        return true;
    }
}
