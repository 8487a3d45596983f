namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>A cloud drops fruits into a box on a meadow. Two fruits of the same kind merge into a larger one.</summary>
public sealed class FruitMergeScene : GameScene
{
    /// <summary>Half of the height of the area that the camera shows, in units.</summary>
    const float ViewHalfHeight = 6;

    const float Gravity = 20;

    /// <summary>Vertical position of the line above which no fruit may stay, in units.</summary>
    const float TopY = 7;

    /// <summary>
    /// Height at which the cloud holds a fruit. It is below the dashed line, so that dropped fruits don't cross the line.
    /// </summary>
    const float HoldY = TopY - 0.8f;

    /// <summary>Vertical position of the floor of the box.</summary>
    const float BottomY = -3.4f;

    /// <summary>Distance from the middle of the box to each of its walls.</summary>
    public const float HalfWidth = 5.4f;

    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Playful;

    protected override void Build()
    {
        World.Physics2D.Gravity = new(0, -Gravity);
        // The view ends one unit above the dashed line.
        var camera = Add<Camera>().At(0, TopY + 1 - ViewHalfHeight);
        camera.HalfHeight = ViewHalfHeight;
        AddBox();

        var game = Add<HdGameManager>();
        game.fruitPrefabs = [.. Enum.GetValues<FruitType>().Select(type => FruitTemplate(type, game))];
        foreach (var fruit in game.fruitPrefabs) fruit.InstantiateHidden(Root); // renders the fruits' pictures in advance
        game.spawnPoint = Root.AddChild("Spawn point").At(0, HoldY);
        game.topBoundary = TopY;
        game.scoreThresholds = [200, 500, 800, 1200];
        game.unlockedFruitTypes = [FruitType.Lemon, FruitType.Kiwi, FruitType.Tomato, FruitType.Peach];
        Root.AddChild("Cloud").At(0, TopY).Add(new Cloud { Game = game, Order = 1 });
        game.effects = Add(new HdEffectsManager { mergeSounds = [.. Enumerable.Range(1, 10).Select(Sounds.Combo)], mainCamera = camera });
        var controls = Add(new HdInputController { gameManager = game });
        AddPages(game, controls);
    }

    void AddBox()
    {
        Root.AddChild("Box").At(0, (BottomY + TopY) / 2).With(new Crate { Size = new(HalfWidth * 2, TopY - BottomY), Order = -1 });
        AddWall(new(0, BottomY - 1), new(20, 2));
        AddWall(new(-HalfWidth - 1, 0), new(2, 40));
        AddWall(new(HalfWidth + 1, 0), new(2, 40));
    }

    void AddWall(Vector2 center, Vector2 size) => Root.AddChild("Wall").At(center.X, center.Y).With(new BoxCollider2D { Size = size });

    static Template FruitTemplate(FruitType type, HdGameManager game)
    {
        var kind = FruitKind.Of(type);
        return new($"{type}", node =>
        {
            // The damping stops fruits from rolling, so that they pile up if the child drops all of them in the same place.
            node.Add(new Body2D { Mass = kind.Radius * kind.Radius, AngularDamping = 30 });
            node.Add(new CircleCollider { Radius = kind.Radius, Bounce = 0.1f, Friction = 0.5f });
            var look = node.AddChild("Look");
            look.AddPicture(kind.Picture, FruitPictures.SizeFor(kind.Radius * 2));
            node.Add(new HdFruit { game = game, fruitType = type, Look = look });
        });
    }

    static void AddPages(HdGameManager game, HdInputController controls)
    {
        // One label for each page that shows the score, in the order of the pages below.
        Label[] highScoreTexts = [Note(""), Note(""), Note("")];
        Label[] scoreTexts = [Counter(Art.Emoji("star"), ""), Text(""), Text("")];
        scoreTexts[0].FontSize = Theme.NoteSize; // Even a score with six digits then fits beside the box.
        game.highScoreTexts = highScoreTexts;
        game.scoreTexts = scoreTexts;
        Pages(
            Panel("合成大西瓜",
                Drawing(new DropDemo(), 900, 400),
                Text("两个一样的水果碰在一起，就会变成更大的水果！"),
                Note("正好落在一样的水果上，分数翻倍！"),
                highScoreTexts[0],
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                RestartButton(game.Play).At(Anchor.TopLeft),
                scoreTexts[0].At(Anchor.Left),
                Row(
                    controls.leftButton = ControlButton(Icons.Left).Sized(180, 180),
                    controls.rightButton = ControlButton(Icons.Right).Sized(180, 180)).At(Anchor.BottomLeft),
                Drawing(new FruitRing(), 410, 640).At(745, 50),
                Column(Note("下一个"), game.nextFruitImage = Picture(FruitPictures.Grape, 150)).At(745, 50),
                controls.dropButton = ControlButton(Icons.Down, Theme.Coral).At(745, -385)),
            game.winPanel = Popup("你合成了大西瓜！",
                Picture(FruitPictures.Watermelon, 260),
                scoreTexts[1],
                highScoreTexts[1],
                Button(Icons.Again, "再玩一次", click: game.Play)),
            game.gameOverPanel = Popup("箱子装满了！",
                scoreTexts[2],
                highScoreTexts[2],
                Button(Icons.Again, "再玩一次", click: game.Play)));
    }
}
