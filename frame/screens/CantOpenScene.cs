namespace Whale.Frame;

/// <summary>Explains to the user why the app can't start.</summary>
public sealed class CantOpenScene(string title, string advice) : GameScene
{
    /// <summary>Returns the advice that the user sees when the app can't read or write this folder.</summary>
    public static string AdviceOn(string folder) => $"这个文件夹无法读写：{folder}\n请看看磁盘是不是满了，文件夹是不是只读。";

    public override float MinWidth => Screen.MaxWidth;

    protected override void Build()
    {
        var adviceText = Text(advice);
        adviceText.MaxWidth = 1500;
        var exitButton = Button("好的", click: World.Exit).With(new ClicksOnEnter());
        Panel(title, Picture(Art.Emoji("whale"), 220), adviceText, exitButton);
    }
}
