using Whale.Vision.Gratings;

namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>
/// On the left the child swaps fruits to make lines of three. For each line the whale on the right throws a star at the boss.
/// </summary>
public sealed class FruitBossScene : GameScene
{
    /// <summary>Number of cells in each row and column of the board.</summary>
    const int Size = 8;

    const float CellSize = 1.15f;
    const float BossSize = 3.9f;
    const float WhaleSize = 2.4f;

    static readonly Vector2 BoardPosition = new(-1.95f, 0);
    static readonly Vector2 BossPosition = new(6.35f, -0.25f);
    static readonly Vector2 WhalePosition = new(4.3f, -3.1f);

    protected override Scenery Scenery => Scenery.Beach;
    protected override SoundClip Music => Tunes.Adventure;

    protected override void Build()
    {
        // Moving stripes behind the fruits train the eye. The child chooses their width when the scene opens.
        Backgrounds.AddChoiceOfGratings();
        var game = Add<FrGameManager>();
        game.board = new Board<FrFruit>(Size, Size, CellSize) { Color = Theme.Ink, Order = -1 };
        Root.AddChild("Board").At(BoardPosition.X, BoardPosition.Y).Add(game.board);
        game.fruitPrefab = new("Fruit", Fruit);
        game.stars = Root.AddChild("Stars");
        game.starPrefab = new("Star", Star);
        game.starPrefab.InstantiateHidden(Root); // paints its picture in advance
        AddShadow(WhalePosition, WhaleSize);
        var whale = WorldPicture(Props.Outlined("spouting-whale"), WhaleSize).At(WhalePosition.X, WhalePosition.Y);
        whale.IsMirrored = true;
        game.skillSpawnPoint = whale.Node; // throws the stars
        game.bosses = Boss();
        var comboBanner = Banner("");
        game.comboText = comboBanner.Node.Add<FrComboText>();
        Pages(
            Panel("水果打怪兽",
                Drawing(new SkillDemo(), 900, 360),
                Text("换一换，让三个一样的排成一行，打跑怪兽！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.scoreText = Counter(Art.Emoji("star"), "").At(650, 316),
                game.bosses.healthSlider = Bar(Theme.Coral).Sized(520, 60).At(650, 215),
                game.bosses.healthText = Text("").At(650, 215),
                RestartButton(game.Play).At(new Anchor(0, 0.75f)),
                comboBanner));
    }

    FrBossManager Boss()
    {
        var boss = Root.AddChild("Boss").At(BossPosition.X, BossPosition.Y).Add<FrBossManager>();
        AddShadow(BossPosition, BossSize);
        boss.bossImage = boss.Node.AddChild("Look").AddPicture(Props.Outlined("snail"), BossSize);
        boss.bossImage.ScaleTo(new Vector3(1.04f, 0.96f, 1), 0.9f).Ease(Ease.InOut).PingPong().Repeat();
        boss.bossDataList =
        [
            new(Props.Outlined("snail"), 60),
            new(Props.Outlined("crab"), 100),
            new(Props.Outlined("octopus"), 150),
            new(Props.Outlined("jack-o-lantern"), 200),
            new(Props.Outlined("alien-monster"), 250),
            new(Props.Outlined("t-rex"), 320),
            new(Props.Outlined("ogre"), 400),
            new(Props.Outlined("dragon"), 500),
        ];
        // Renders the bosses' pictures in advance.
        foreach (var data in boss.bossDataList) WorldPicture(data.bossSprite, BossSize).Node.Hide();
        return boss;
    }

    /// <summary>Adds a shadow on the ground below a figure.</summary>
    static void AddShadow(Vector2 figurePosition, float figureSize)
    {
        var groundY = figurePosition.Y - figureSize * 0.46f;
        var shadow = WorldPicture(Props.Shadow, figureSize * 0.9f).At(figurePosition.X, groundY);
        shadow.Order = -1;
    }

    static void Star(Node node) =>
        node.AddPicture(Art.Emoji("glowing-star"), 1.1f).With(new Trail { Width = 0.8f, Tint = Theme.Yellow });

    static void Fruit(Node node)
    {
        var look = node.AddChild("Look").AddPicture(Props.Fruits[0], CellSize * 0.94f);
        node.Add(new FrFruit { Look = look });
    }
}
