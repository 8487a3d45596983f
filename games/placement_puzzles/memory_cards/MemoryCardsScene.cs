namespace Whale.PlacementPuzzles.MemoryCards;

/// <summary>Cards with animals on a beach. The child looks at them, and then has to find the pairs.</summary>
public sealed class MemoryCardsScene : GameScene
{
    static readonly string[] Animals =
    [
        "cat-face", "dog-face", "rabbit-face", "panda", "koala", "tiger-face", "lion", "cow-face", "pig-face", "frog",
        "monkey-face", "fox", "bear", "penguin", "owl", "chicken", "mouse-face", "octopus", "turtle", "elephant",
    ];

    protected override Scenery Scenery => Scenery.Beach;
    protected override SoundClip Music => Tunes.CalmSea;

    protected override void Build()
    {
        // The palms stand on both sides of the cards.
        var palmX = Screen.Size.X / 2 - 110;
        Picture(Art.Emoji("palm-tree"), 210).At(-palmX, -350);
        Picture(Art.Emoji("palm-tree"), 210).At(palmX, -350);
        Picture(Art.Emoji("spiral-shell"), 76).At(-palmX - 50, -490);
        Picture(Art.Emoji("crab"), 90).At(palmX + 40, -485);

        var game = Root.AddChild("Game").Add(new FcGameManager { animalSprites = [.. Animals.Select(Art.Emoji)] });
        Pages(
            Panel("动物翻牌",
                Drawing(new PairDemo(), 900, 300),
                Text("记住小动物在哪里，把一样的翻出来！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.cardContainer = Layer().Sized(1480, 880).At(0, -80),
                Row(
                    game.levelText = Badge("", Theme.Purple),
                    Button(Icons.Pause, click: game.Pause)).At(Anchor.TopLeft)),
            game.PausePanel = Popup("休息一下",
                Row(
                    // Leads back to the first level, so the child has to confirm it.
                    Button(Icons.Again, "重新开始", Theme.Blue, game.Play).WithConfirmation(),
                    Button(Icons.Play, "继续", click: game.Resume))));
    }
}
