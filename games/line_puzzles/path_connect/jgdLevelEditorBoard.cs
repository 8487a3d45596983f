namespace Whale.LinePuzzles.PathConnect;

/// <summary>Here the child draws the cables of a new level. Each gets a colour that is still free.</summary>
public sealed class jgdLevelEditorBoard : jgdBoard
{
    const int Shortest = 3;

    /// <summary>Whether the cables cover all cells, so that the level can be solved.</summary>
    public bool IsWhole => Paths.Sum(path => path.Tiles.Count) == GridSize * GridSize;

    public Level Level => new(GridSize, [.. Paths.Select((path, color) => new PathData([.. path.Tiles], color))]);

    protected override void OnDragStart(Cell cell)
    {
        Remove(cell);
        CurrentPath = new(Enumerable.Range(0, int.MaxValue).First(color => !Paths.Exists(path => path.color == color))) { Tiles = { cell } };
        AddLamp(cell, CurrentPath.color);
        Sound.Play(Sounds.Click);
    }

    protected override void OnDragChangedGridTile(Cell cell)
    {
        if (CurrentPath is not { } path) return;
        Remove(cell);
        if (!path.Tiles[^1].IsBeside(cell)) return;
        var place = path.Tiles.IndexOf(cell);
        if (place >= 0) path.Tiles.RemoveRange(place + 1, path.Tiles.Count - place - 1);
        else path.Tiles.Add(cell);
        Sound.Play(Sounds.Combo(path.Tiles.Count));
    }

    protected override void OnDragEnd()
    {
        if (CurrentPath is not { } path) return;
        CurrentPath = null;
        if (path.Tiles.Count < Shortest) RemoveLamp(path.Tiles[0]);
        else
        {
            Paths.Add(path);
            AddLamp(path.Tiles[^1], path.color);
        }
    }

    /// <summary>Takes away the cable that lies on a cell, with its lamps.</summary>
    void Remove(Cell cell)
    {
        if (Paths.Find(path => path.Tiles.Contains(cell)) is not { } path) return;
        Paths.Remove(path);
        RemoveLamp(path.Tiles[0]);
        RemoveLamp(path.Tiles[^1]);
    }
}
