namespace Whale.Frame;

/// <summary>
/// The start screen, which also opens after each game. It has a login view and a main view. <see cref="TrGameManager"/> shows one of them.
/// </summary>
public sealed partial class MainScene(IReadOnlyCollection<ListedScene> scenes) : GameScene
{
    public override float MinWidth => Screen.MaxWidth;
    protected override SoundClip? Music => Tunes.Home;
    protected override bool RunsInBackground => true;
    public override bool IsCalm => true;

    protected override void Build()
    {
        Add<TrGameManager>();
        Add<OvWeakVisionTypeManager>();
        BuildLogin(View(TrGameManager.LoginView));
        BuildMain(View(TrGameManager.MainView));
    }

    Node View(string name) => Root.AddChild(name).Add(new Canvas()).Node;
}
