using System.Globalization;
using System.Text;
using Whale.Engine.Storage;

namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The tiles of a level, and the rules for walking and falling.</summary>
public sealed class Level
{
    /// <summary>Number of cells in a row and in a column.</summary>
    public const int Size = 19;

    static readonly Move[] Moves = Enum.GetValues<Move>();

    readonly Dictionary<Cell, (TileType Type, int Turns)> tiles = [];

    /// <summary>All tiles: their cells, their types, and by how many quarter turns clockwise they are rotated.</summary>
    public IEnumerable<(Cell Cell, TileType Type, int Turns)> Tiles => tiles.Select(tile => (tile.Key, tile.Value.Type, tile.Value.Turns));

    public Cell? Start => Find(TileType.Player);
    public Cell? Flag => Find(TileType.EndFlag);

    /// <summary>Area in the world that the tiles fill.</summary>
    public Rect Room
    {
        get
        {
            var cells = tiles.Keys.Select(cell => new Vector2(cell.X, cell.Y)).ToList();
            return new(cells.Aggregate(Vector2.Min) - new Vector2(0.5f), cells.Aggregate(Vector2.Max) + new Vector2(0.5f));
        }
    }

    public TileType this[Cell cell] => tiles.GetValueOrDefault(cell).Type;

    public static bool Has(Cell cell) => cell is { X: >= 0 and < Size, Y: >= 0 and < Size };

    public void Put(Cell cell, TileType type, int turns = 0) => tiles[cell] = (type, turns);
    public void Clear(Cell cell) => tiles.Remove(cell);

    Cell? Find(TileType type)
    {
        foreach (var tile in tiles)
            if (tile.Value.Type == type) return tile.Key;
        return null;
    }

    // ---- Rules ----

    public static Cell Sideways(Cell gravity, bool isLeft) => isLeft ? new(gravity.Y, -gravity.X) : new(-gravity.Y, gravity.X);

    public static Cell GravityAfter(Move move, Cell gravity) => move switch
    {
        Move.TurnLeft => Sideways(gravity, isLeft: true),
        Move.TurnRight => Sideways(gravity, isLeft: false),
        Move.TurnUp => new(-gravity.X, -gravity.Y),
        _ => gravity,
    };

    public bool CanEnter(Cell cell) => Has(cell) && this[cell] is not (TileType.Block or TileType.Spike);

    /// <summary>Returns the cell where a falling character stops: on a block, in spikes, or outside the board.</summary>
    public Cell Fall(Cell from, Cell gravity)
    {
        while (Has(from) && this[from] != TileType.Spike && this[from + gravity] != TileType.Block) from += gravity;
        return from;
    }

    public bool IsDeadly(Cell cell) => !Has(cell) || this[cell] == TileType.Spike;

    /// <summary>Returns the shortest solution, or null if there is none.</summary>
    public Move[]? Solve() => Start is { } start ? Solve(start, Cell.Down) : null;

    public Move[]? Solve(Cell from, Cell gravity) => PathToFlag(from, gravity, canTurn: true);

    /// <summary>Returns the shortest solution that doesn't turn the room, or null if there is none.</summary>
    public Move[]? Walk(Cell from, Cell gravity) => PathToFlag(from, gravity, canTurn: false);

    Move[]? PathToFlag(Cell from, Cell gravity, bool canTurn) => Flag is { } flag ? PathsFrom(from, gravity, canTurn).GetValueOrDefault(flag) : null;

    /// <summary>Returns the shortest path to each cell that the character can reach by walking or falling.</summary>
    public Dictionary<Cell, Move[]> PathsFrom(Cell from, Cell gravity, bool canTurn = true)
    {
        var paths = new Dictionary<Cell, Move[]>();
        var seen = new HashSet<(Cell, Cell)>();
        var queue = new Queue<(Cell Cell, Cell Gravity, Move[] Path)>();
        Land(from, gravity, []);
        while (queue.TryDequeue(out var now))
            foreach (var move in canTurn ? Moves : Moves[..2])
            {
                Move[] path = [.. now.Path, move];
                var cell = now.Cell;
                if (move <= Move.WalkRight)
                {
                    cell += Sideways(now.Gravity, move == Move.WalkLeft);
                    if (!CanEnter(cell)) continue;
                    paths.TryAdd(cell, path);
                }
                Land(cell, GravityAfter(move, now.Gravity), path);
            }
        return paths;

        void Land(Cell from, Cell down, Move[] path)
        {
            var cell = Fall(from, down);
            if (IsDeadly(cell) || !seen.Add((cell, down))) return;
            paths.TryAdd(cell, path);
            queue.Enqueue((cell, down, path));
        }
    }

    // ---- File format: a line "x,y,type" for each tile, or "x,y,type,turns" for spikes ----

    public string ToText()
    {
        var text = new StringBuilder();
        foreach (var (cell, type, turns) in Tiles.OrderBy(tile => tile.Cell.X).ThenBy(tile => tile.Cell.Y))
        {
            text.Append(CultureInfo.InvariantCulture, $"{cell.X},{cell.Y},{(int)type - 1}");
            if (type == TileType.Spike) text.Append(CultureInfo.InvariantCulture, $",{turns}");
            text.Append('\n');
        }
        return text.ToString();
    }

    /// <summary>Reads a level from text. Damaged lines are skipped and logged.</summary>
    public static Level Read(string text, Log log)
    {
        var level = new Level();
        foreach (var line in text.Split('\n').Where(line => !string.IsNullOrWhiteSpace(line)))
        {
            var fields = line.Split(',');
            if (fields.Length < 3) Skip("关卡数据格式错误");
            else if (!TryRead(fields[0], out var x) || !TryRead(fields[1], out var y) || !TryRead(fields[2], out var type)) Skip("关卡数据包含无效数字");
            else if (!Has(new(x, y))) Skip("关卡数据坐标超出范围");
            else if (type is < 0 or > 3) Skip("关卡数据tile类型无效");
            else level.Put(new(x, y), (TileType)(type + 1), fields.Length > 3 && TryRead(fields[3], out var turns) ? turns : 0);

            void Skip(string reason) => log.Warning($"{reason}，跳过行: {line}");
        }
        return level;

        static bool TryRead(string field, out int number) => int.TryParse(field, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);
    }
}
