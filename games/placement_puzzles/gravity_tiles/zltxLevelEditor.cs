namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Lets the child draw a level with tiles. Until the child saves the level, each change is saved as a draft.</summary>
public sealed class zltxLevelEditor : Component
{
    const string DraftSetting = "Draft";
    const int Sponge = 4;

    readonly Level level = new();
    readonly Dictionary<Cell, Node> tiles = [];

    /// <summary>Follows the pointer, and shows a preview of the selected tile.</summary>
    public Node ghost;

    /// <summary>One button for each kind of tile, in the order of <see cref="TileType"/>, followed by the sponge.</summary>
    public Button[] kinds = [];

    public Button turnButton, saveButton;
    public Label saveText, message;

    int curLevel, selectedTile, rotation;

    TileType Selected => (TileType)(selectedTile + 1);

    protected override void OnStart()
    {
        curLevel = LevelShelf.CountOf(World) + 1;
        saveText.Text = $"Save as: <b>LEVEL {curLevel}</b>";
        for (var i = 0; i < kinds.Length; i++)
        {
            var kind = i;
            kinds[i].OnPress(() => SelectTile(kind));
        }
        turnButton.OnPress(Turn);
        saveButton.OnClick(SaveLevel);
        ghost.Add(new Picture { Tint = Color.White.WithAlpha(0.5f), Order = 3 });
        SelectTile(0);
        message.Node.Hide();
        foreach (var (cell, type, turns) in Level.Read(Settings.GetText(DraftSetting), Log).Tiles) Put(cell, type, turns);
    }

    void SelectTile(int kind)
    {
        selectedTile = kind;
        kinds[kind].ChooseInsteadOf(kinds);
        ghost.SetPicture(kind == Sponge ? Art.Emoji("sponge") : zltxPool.GetTile(Selected).Sample(World).GetInChildren<Picture>()!.Art!);
    }

    void Turn()
    {
        rotation = (rotation + 1) % 4;
        ghost.LocalAngle = rotation * -90;
    }

    protected override void OnUpdate()
    {
        var cell = CellAt(Input.PointerPosition);
        ghost.Position2D = new(cell.X, cell.Y);
        ghost.IsActive = Level.Has(cell) && !World.Pointer.IsOverUI;
        if (World.Pointer.IsOverUI) return;
        var isErasing = Input.IsHeld(Key.RightButton) || selectedTile == Sponge;
        if (!Input.IsPointerDown && !Input.IsHeld(Key.RightButton)) return;
        foreach (var point in Input.PointerPath.Append(Input.PointerPosition))
        {
            if (isErasing) DeleteTile(CellAt(point));
            else PlaceTile(CellAt(point));
        }
    }

    Cell CellAt(Vector2 screenPoint)
    {
        var position = World.Pointer.ScreenToWorld(screenPoint);
        return new((int)MathF.Round(position.X), (int)MathF.Round(position.Y));
    }

    void PlaceTile(Cell cell)
    {
        if (!Level.Has(cell) || level[cell] != TileType.Empty) return;
        if (Selected == TileType.Player && level.Start != null) ShowMessage("只能放置一个玩家起始点！");
        else if (Selected == TileType.EndFlag && level.Flag != null) ShowMessage("只能放置一个结束标志！");
        else
        {
            Put(cell, Selected, turns: Selected == TileType.Spike ? rotation : 0);
            tiles[cell].PunchScale();
            Sound.Play(Sounds.Place);
            SaveDraft();
        }
    }

    void Put(Cell cell, TileType type, int turns)
    {
        level.Put(cell, type, turns);
        tiles[cell] = zltxPool.GetTile(type).Instantiate(Node, new Vector3(cell.X, cell.Y, 0));
        tiles[cell].LocalAngle = turns * -90;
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
        Settings.Set(DraftSetting, level.ToText());
        Settings.Save();
    }

    void SaveLevel()
    {
        if (level.Start == null) ShowMessage("无法保存关卡：缺少玩家起始点！");
        else if (level.Flag == null) ShowMessage("无法保存关卡：缺少结束标志！");
        else if (level.Solve() == null) ShowMessage("小家伙走不到小旗那里！");
        else if (LevelShelf.CountOf(World) == curLevel) ShowMessage("文件已存在");
        else if (!LevelShelf.Save(World, curLevel, level)) ShowMessage("保存失败");
        else
        {
            Settings.Delete(DraftSetting);
            Settings.Save();
            ShowMessage("关卡保存成功！", isGood: true);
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
