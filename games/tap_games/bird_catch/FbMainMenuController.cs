namespace Whale.TapGames.BirdCatch;

public sealed class FbMainMenuController : Component
{
    public Button startGameButton;

    protected override void OnStart() => startGameButton.OnClick(() => World.Load("FbGameplay"));
}
