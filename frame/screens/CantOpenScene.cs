namespace Whale.Frame;

/// <summary>Tells a family why the app doesn't open.</summary>
public sealed class CantOpenScene(string title, string advice) : GameScene
{
    public override float LeastWidth => Screen.Widest;
    protected override void Build()
    {
        var words = Text(advice);
        words.MaxWidth = 1500;
        Panel(title, Picture(Art.Icon("whale"), 220), words, Button("好的", click: World.Exit).WithKey(Key.Space));
    }
}
