using System.Globalization;
using System.Text;
using Whale.Engine.Storage;

namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The tiles of a level, and the rules for walking and falling.</summary>
public sealed class Level
{
    /// <summary>Number of cells in a row and in a column.</summary>
    public const int Size = 19;

    static readonly Move[] AllMoves = Enum.GetValues<Move>();
    static readonly Move[] WalkingMoves = [Move.WalkLeft, Move.WalkRight];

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
            var tileCenters = tiles.Keys.Select(cell => new Vector2(cell.X, cell.Y)).ToList();
            var halfTile = new Vector2(0.5f);
            return new(tileCenters.Aggregate(Vector2.Min) - halfTile, tileCenters.Aggregate(Vector2.Max) + halfTile);
        }
    }

    public TileType this[Cell cell] => tiles.GetValueOrDefault(cell).Type;

    public static bool IsOnBoard(Cell cell) => cell is { X: >= 0 and < Size, Y: >= 0 and < Size };

    public void Put(Cell cell, TileType type, int turns = 0) => tiles[cell] = (type, turns);
    public void Clear(Cell cell) => tiles.Remove(cell);

    Cell? Find(TileType type)
    {
        foreach (var (cell, tile) in tiles)
        {
            if (tile.Type == type) return cell;
        }
        return null;
    }

    // ---- Rules ----

    /// <summary>
    /// Returns the character's left or right. The child sees the room rotated so that gravity points down. For example, if gravity is
    /// (0, -1), the left is (-1, 0).
    /// </summary>
    public static Cell Sideways(Cell gravity, bool isLeft)
    {
        var left = new Cell(gravity.Y, -gravity.X); // gravity, rotated by 90° clockwise
        return isLeft ? left : new(-left.X, -left.Y);
    }

    /// <summary>
    /// Returns the direction of gravity after a move. <see cref="Move.TurnLeft"/> makes the wall on the character's left the new floor.
    /// </summary>
    public static Cell GravityAfter(Move move, Cell gravity) => move switch
    {
        Move.TurnLeft => Sideways(gravity, isLeft: true),
        Move.TurnRight => Sideways(gravity, isLeft: false),
        Move.TurnUp => new(-gravity.X, -gravity.Y),
        _ => gravity,
    };

    /// <summary>Returns whether the character can walk to a cell. Only a fall can end in spikes or off the board.</summary>
    public bool CanEnter(Cell cell) => IsOnBoard(cell) && this[cell] is not (TileType.Block or TileType.Spike);

    /// <summary>Returns the cell where a falling character stops: on a block, in spikes, or outside the board.</summary>
    public Cell Fall(Cell from, Cell gravity)
    {
        var cell = from;
        while (!IsDeadly(cell) && this[cell + gravity] != TileType.Block) cell += gravity;
        return cell;
    }

    public bool IsDeadly(Cell cell) => !IsOnBoard(cell) || this[cell] == TileType.Spike;

    /// <summary>Returns the shortest solution, or null if there is none.</summary>
    public Move[]? Solve() => Start is { } start ? Solve(start, gravity: Cell.Down) : null;

    public Move[]? Solve(Cell from, Cell gravity) => PathToFlag(from, gravity, canTurn: true);

    /// <summary>Returns the shortest solution that doesn't turn the room, or null if there is none.</summary>
    public Move[]? SolveByWalking(Cell from, Cell gravity) => PathToFlag(from, gravity, canTurn: false);

    Move[]? PathToFlag(Cell from, Cell gravity, bool canTurn)
    {
        if (Flag is not { } flag) return null;
        return PathsFrom(from, gravity, canTurn).GetValueOrDefault(flag);
    }

    /// <summary>Returns the shortest path to each cell that the character can reach by walking or falling.</summary>
    public Dictionary<Cell, Move[]> PathsFrom(Cell from, Cell gravity, bool canTurn = true)
    {
        var paths = new Dictionary<Cell, Move[]>();
        var visited = new HashSet<(Cell Cell, Cell Gravity)>();
        var queue = new Queue<(Cell Cell, Cell Gravity, Move[] Path)>();
        var moves = canTurn ? AllMoves : WalkingMoves;

        FallAndEnqueue(from, gravity, []);
        while (queue.TryDequeue(out var state))
        {
            foreach (var move in moves)
            {
                Move[] path = [.. state.Path, move];
                var cell = state.Cell;
                var isStep = move is Move.WalkLeft or Move.WalkRight;
                if (isStep)
                {
                    cell += Sideways(state.Gravity, isLeft: move == Move.WalkLeft);
                    if (!CanEnter(cell)) continue;
                    // The character passes this cell, even if it then falls.
                    paths.TryAdd(cell, path);
                }
                FallAndEnqueue(cell, GravityAfter(move, state.Gravity), path);
            }
        }
        return paths;

        void FallAndEnqueue(Cell start, Cell newGravity, Move[] path)
        {
            var cell = Fall(start, newGravity);
            if (IsDeadly(cell) || !visited.Add((cell, newGravity))) return;
            // A character that falls past the flag hasn't reached it, so only the end of the fall counts.
            paths.TryAdd(cell, path);
            queue.Enqueue((cell, newGravity, path));
        }
    }

    // ---- File format: a line "x,y,type" for each tile, or "x,y,type,turns" for spikes. Type 0 is TileType.Block. ----

    public string ToText()
    {
        var text = new StringBuilder();
        foreach (var (cell, type, turns) in Tiles.OrderBy(tile => tile.Cell.X).ThenBy(tile => tile.Cell.Y))
        {
            var typeInFile = (int)type - 1;
            text.Append(CultureInfo.InvariantCulture, $"{cell.X},{cell.Y},{typeInFile}");
            if (type == TileType.Spike) text.Append(CultureInfo.InvariantCulture, $",{turns}");
            text.Append('\n');
        }
        return text.ToString();
    }

    /// <summary>Reads a level from text. Damaged lines are skipped and logged.</summary>
    public static Level Read(string text, Log log)
    {
        var level = new Level();
        foreach (var line in text.Split('\n'))
        {
            if (string.IsNullOrWhiteSpace(line)) continue;
            var problem = level.TryAddTile(line);
            if (problem != null) log.Warning($"{problem}，跳过行: {line}");
        }
        return level;
    }

    /// <summary>Adds the tile that a line describes. Returns what is wrong with the line, or null if it is valid.</summary>
    string? TryAddTile(string line)
    {
        var fields = line.Split(',');
        if (fields.Length < 3) return "关卡数据格式错误";
        if (!TryRead(fields[0], out var x) || !TryRead(fields[1], out var y)) return "关卡数据包含无效数字";
        if (!TryRead(fields[2], out var typeInFile)) return "关卡数据包含无效数字";
        var cell = new Cell(x, y);
        if (!IsOnBoard(cell)) return "关卡数据坐标超出范围";
        if (typeInFile is < 0 or > 3) return "关卡数据tile类型无效";

        var turns = 0;
        if (fields.Length > 3) TryRead(fields[3], out turns);
        Put(cell, (TileType)(typeInFile + 1), turns);
        return null;

        static bool TryRead(string field, out int number) => int.TryParse(field, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);
    }
}
