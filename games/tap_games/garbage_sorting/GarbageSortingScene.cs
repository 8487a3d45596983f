namespace Whale.TapGames.GarbageSorting;

/// <summary>A game in which the child sorts rubbish from the beach into four bins.</summary>
public sealed class GarbageSortingScene : GameScene
{
    const float BinSize = 330;

    // On a beach, the sea and the sand are drawn in place of hills. HillRise raises them, so that the bins and the rubbish lie on the sand.
    protected override Scenery Scenery => Scenery.Beach with { HillRise = 600 };
    protected override SoundClip Music => Tunes.Farm;

    protected override void Build()
    {
        var game = Add<ljflGameManager>();
        game.bins = [.. Props.Kinds.Select((kind, i) => Bin(kind.Name, kind.Color, kind.BinLook, (TrashType)i))];
        Pages(
            Panel("垃圾分类",
                Drawing(new SortingDemo(), 1000, 440),
                Text("把垃圾送进对的垃圾桶！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer([.. game.bins, game.trashSpawnArea = Layer()]),
            game.successImage = Popup("沙滩变干净了！",
                Row(
                    Picture(Art.Emoji("crab"), 200),
                    Picture(Art.Emoji("umbrella-on-ground"), 260),
                    Picture(Art.Emoji("turtle"), 200)),
                Button(Icons.Again, "再来一批", click: game.Play)));
    }

    static ljflTrashBin Bin(string name, Color color, Art look, TrashType type)
    {
        var x = ((int)type - 1.5f) * 500; // The four bins stand in a row around the middle.
        var bin = Picture(look, BinSize).At(x, -325);
        bin.AddElement(Badge(name, color)).At(0, -150);
        foreach (var offset in Props.EyeOffsets) bin.AddElement(Drawing(new Pupil(), 62, 62)).At(offset.X * BinSize, offset.Y * BinSize);
        return bin.Node.Add(new ljflTrashBin { binType = type });
    }
}
