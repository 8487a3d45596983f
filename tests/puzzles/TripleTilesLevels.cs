using Whale.MatchPuzzles.TripleTiles;

namespace Whale.Tests.Puzzles;

static class TripleTilesLevels
{
    public static LevelList[] Lists { get; } =
    [
        new("TripleTiles", "", FaLevelLoader.Seeds, 1, 5, (no, seed) =>
        {
            var tiles = FaLevelLoader.Generate(no, seed);
            return (LookOf(tiles), () => TriesOf(tiles));
        }),
    ];

    /// <summary>Returns a string that identifies the level. Levels that differ only in their pictures get the same string.</summary>
    static string LookOf(IReadOnlyList<FaBlockData> tiles)
    {
        var types = tiles.Select(tile => tile.type).Distinct().ToList();
        return string.Join(' ', tiles.Select(tile => $"{tile.x},{tile.y},{tile.floor},{types.IndexOf(tile.type)}"));
    }

    /// <summary>Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>.</summary>
    static double[] TriesOf(IReadOnlyList<FaBlockData> tiles)
    {
        var above = tiles.Select(tile => Enumerable.Range(0, tiles.Count).Where(other => FaLevelLoader.Covers(tiles[other], tile)).ToArray()).ToArray();
        return TrialAndErrorPlayer.Tries(
            (Heap: new string('#', tiles.Count), Tray: ""),
            state => state.Tray.Length == FaSlotManager.Slots ? [] : Enumerable.Range(0, tiles.Count)
                .Where(tile => state.Heap[tile] == '#' && !above[tile].Any(other => state.Heap[other] == '#'))
                .Select(tile => (Take(state, tile), Appeal(state.Tray.Count(kind => kind == KindOf(tile))))),
            state => !state.Heap.Contains('#'));

        char KindOf(int tile) => (char)('a' + tiles[tile].type);

        (string, string) Take((string Heap, string Tray) state, int tile)
        {
            var kind = KindOf(tile);
            var tray = state.Tray.Count(other => other == kind) == 2 ? state.Tray.Replace($"{kind}", "") : string.Concat((state.Tray + kind).Order());
            return (state.Heap.Remove(tile, 1).Insert(tile, " "), tray);
        }

        static float Appeal(int alike) => alike switch { 0 => 1, 1 => 4, _ => 400 };
    }
}
