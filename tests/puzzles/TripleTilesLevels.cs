using System.Text.Json;
using Whale.MatchPuzzles.TripleTiles;
using Whale.Tests.LevelMakers;
// A symbol for each tile of the pile, and a letter for each tile in the tray.
using State = (string Pile, string Tray);

namespace Whale.Tests.Puzzles;

/// <summary>
/// The levels of TripleTiles, in which the child takes tiles from a pile into a tray, where three equal ones disappear. Measures how hard
/// they are.
/// </summary>
static class TripleTilesLevels
{
    // Symbols for the tiles of the pile.
    const char Tile = '#';
    const char TakenTile = ' ';

    public static LevelList[] Lists { get; } =
    [
        new(
            "TripleTiles",
            FaLevelLoader.MaxLevel,
            FaLevelLoader.PathOf,
            Load: number => Describe(FaLevelLoader.LoadLevel(number)),
            Make: (number, seed) => Describe(new(number, TripleTilesMaker.Make(number, seed))),
            TargetTries: (InFirstLevel: 1, InLastLevel: 5)),
    ];

    static PuzzleLevel Describe(FaLevelData level)
    {
        var tiles = level.blocks.Select(tile => JsonSerializer.Serialize(tile));
        var text = $$"""
            {"level":{{level.level}},"blocks":[
            {{string.Join(",\n", tiles)}}
            ]}

            """;
        return new(text, FingerprintOf(level.blocks), MeasureTries: () => TriesOf(level.blocks));
    }

    /// <summary>Returns a string that identifies the level. Levels that differ only in their pictures get the same string.</summary>
    static string FingerprintOf(IReadOnlyList<FaBlockData> tiles)
    {
        // Numbers the pictures in the order in which they appear.
        var types = tiles.Select(tile => tile.type).Distinct().ToList();
        return string.Join(' ', tiles.Select(tile => $"{tile.x},{tile.y},{tile.floor},{types.IndexOf(tile.type)}"));
    }

    /// <summary>Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>.</summary>
    static double[] TriesOf(IReadOnlyList<FaBlockData> tiles)
    {
        var tileIndices = Enumerable.Range(0, tiles.Count);
        // For each tile, the indices of the tiles that cover it.
        var coveringTiles = tiles.Select(IndicesOfTilesAbove).ToArray();

        State start = (Pile: new string(Tile, tiles.Count), Tray: "");
        return TrialAndErrorPlayer.Tries(start, MovesFrom, isWon: state => !state.Pile.Contains(Tile) && state.Tray == "");

        IEnumerable<(State Next, float Appeal)> MovesFrom(State state)
        {
            if (state.Tray.Length == FaSlotManager.SlotCount) return [];
            var freeTiles = tileIndices.Where(tile => state.Pile[tile] == Tile && !IsCovered(state.Pile, tile));
            return freeTiles.Select(tile => (Take(state, tile), AppealOf(state.Tray, tile)));
        }

        int[] IndicesOfTilesAbove(FaBlockData tile) => [.. tileIndices.Where(other => FaLevelController.Covers(tiles[other], tile))];

        bool IsCovered(string pile, int tile) => coveringTiles[tile].Any(other => pile[other] == Tile);

        State Take(State state, int tile)
        {
            var pile = state.Pile.ToCharArray();
            pile[tile] = TakenTile;

            var letter = LetterOf(tile);
            var tray = state.Tray + letter;
            var isSetComplete = tray.Count(other => other == letter) == 3;
            if (isSetComplete) tray = tray.Replace($"{letter}", "");
            else tray = string.Concat(tray.Order()); // so that trays with the same tiles are equal
            return (new string(pile), tray);
        }

        // Children prefer tiles of which the tray contains at least one already, and hardly ever overlook a set that they can complete.
        float AppealOf(string tray, int tile)
        {
            var letter = LetterOf(tile);
            return tray.Count(other => other == letter) switch
            {
                0 => 1,
                1 => 4,
                _ => 400,
            };
        }

        char LetterOf(int tile) => (char)('a' + tiles[tile].type);
    }
}
