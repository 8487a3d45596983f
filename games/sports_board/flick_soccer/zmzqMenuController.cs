namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The first panel: how to play, and against whom.</summary>
public sealed class zmzqMenuController : Component
{
    public zmzqUnifiedSceneManager screens;
    /// <summary>By button: the setting that is 1 in its mode alone.</summary>
    static readonly string[] Modes = ["IsLeague", "GameMode", "IsCrazyMode", "IsPenalty"];

    public required Button[] modeButtons;
    public Label playerWins;

    protected override void OnStart()
    {
        foreach (var (button, mode) in modeButtons.Zip(Modes)) button.OnClick(() => Choose(mode));
    }

    protected override void OnEnable() => playerWins.Text = $"{Settings.GetInt("PlayerWins")}";

    void Choose(string chosen)
    {
        foreach (var mode in Modes) Settings.Set(mode, mode == chosen ? 1 : 0);
        screens.ShowPanel(screens.configPanel);
    }
}
