namespace Whale.Shooters.CannonMonsters;

/// <summary>A cannon swings by itself, and the child shoots sweets into the mouths of hungry monsters.</summary>
public sealed class FbdGameScene : GameScene
{
    /// <summary>Vertical position of the ground, just below the lower edge of the screen.</summary>
    const float GroundY = -5.1f;

    /// <summary>Position around which the cannon swings.</summary>
    static readonly Vector2 Axle = new(0, -4);

    /// <summary>Sweets that stand on the ground as scenery.</summary>
    static readonly (string Emoji, float Width, float X)[] GroundSweets =
    [
        ("lollipop", 2.4f, -4.6f),
        ("cupcake", 2, -6.7f),
        ("doughnut", 1.9f, 3.2f),
        ("ice-cream", 2.2f, 5.2f),
    ];

    protected override Scenery Scenery => Props.CandyNight;
    protected override SoundClip Music => Tunes.Dance;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 5;
        foreach (var (emoji, width, x) in GroundSweets)
        {
            var sweet = WorldPicture(Art.Emoji(emoji), width).At(x, GroundY + width / 2);
            sweet.Tint = Props.Dusk;
        }

        var cannon = Cannon();
        var game = Root.AddChild("Game").Add(new FbdGameManager { cannon = cannon });
        game.Node.Add<FbdLevelManager>();
        // The game begins as soon as this scene opens, because the menu is a scene of its own. So there are no pages, only this layer.
        Layer(
            game.levelText = Badge("", Theme.Purple).At(Anchor.TopLeft),
            game.monstersText = Counter(Props.Monsters[0].Hungry, "").At(Anchor.TopRight),
            cannon.fireButton = ControlButton(Art.Emoji("candy"), Theme.Amber).WithKey(Key.Space).At(Anchor.BottomRight));
    }

    FbdCannonController Cannon()
    {
        var cannon = Root.AddChild("Cannon").At(Axle.X, Axle.Y);
        var barrel = cannon.AddChild("Barrel").AddPicture(Props.Barrel, 1.5f);
        barrel.Order = 1;
        WorldPicture(Props.Wheel, 1.8f).At(Axle.X, Axle.Y - 0.3f).Order = 2;
        var muzzle = cannon.AddChild("Muzzle").At(0, 2.3f).AddPicture(Art.Emoji("candy"), 0.8f).Node;
        return cannon.Add(new FbdCannonController { barrel = barrel.Node, firePoint = muzzle });
    }
}
