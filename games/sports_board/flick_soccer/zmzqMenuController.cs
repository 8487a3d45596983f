namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The first panel: how to play, and against whom.</summary>
public sealed class zmzqMenuController : Component
{
    public zmzqUnifiedSceneManager screens;
    public Button singlePlayerButton, twoPlayersButton, crazyButton, penaltyButton;
    public Label playerWins;

    protected override void OnStart()
    {
        singlePlayerButton.OnClick(() => Choose());
        twoPlayersButton.OnClick(() => Choose(gameMode: 1));
        crazyButton.OnClick(() => Choose(isCrazyMode: 1));
        penaltyButton.OnClick(() => Choose(isPenalty: 1));
    }

    protected override void OnEnable() => playerWins.Text = $"{Settings.GetInt("PlayerWins")}";

    void Choose(int gameMode = 0, int isCrazyMode = 0, int isPenalty = 0)
    {
        Settings.Set("GameMode", gameMode);
        Settings.Set("IsCrazyMode", isCrazyMode);
        Settings.Set("IsPenalty", isPenalty);
        screens.ShowPanel(screens.configPanel);
    }
}
