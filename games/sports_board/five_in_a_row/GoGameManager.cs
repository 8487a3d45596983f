namespace Whale.SportsBoard.FiveInARow;

/// <summary>The rules and the way through the levels: the child begins, five in a row win, and whoever wins meets a better opponent.</summary>
public sealed class GoGameManager : Single<GoGameManager>
{
    /// <summary>Seconds from a win to the next level.</summary>
    const float victoryDelay = 3;

    public GoBoard board;
    public GoAIManager opponent;
    public GoUIManager screens;

    bool isPlaying;

    public Position Position { get; private set; } = new();
    public Player CurrentPlayer { get; private set; }
    public int CurrentLevel { get; private set; } = 1;

    /// <summary>Begins the level, also anew.</summary>
    public void StartNewGame()
    {
        Cancel(AdvanceToNextLevel);
        (Position, isPlaying) = (new Position(), true);
        board.Node.Show();
        board.ClearBoard();
        screens.ShowGame(CurrentLevel);
        GiveTurnTo(Player.Black);
    }

    /// <summary>Back to the start panel.</summary>
    public void Stop()
    {
        Cancel(AdvanceToNextLevel);
        opponent.Stop();
        isPlaying = false;
        board.Node.Hide();
        screens.ShowStart();
    }

    void AdvanceToNextLevel()
    {
        CurrentLevel++;
        StartNewGame();
    }

    void GiveTurnTo(Player player)
    {
        CurrentPlayer = player;
        screens.ShowTurn(player);
        opponent.OnCurrentPlayerChanged(player);
    }

    /// <summary>Whoever's turn it is places a stone. Where there is one already, nothing happens.</summary>
    public void TryPlacePiece(int spot)
    {
        if (!isPlaying || !Position.IsFree(spot)) return;
        Position.Place(spot, CurrentPlayer);
        board.PlacePiece(spot, CurrentPlayer);
        if (Position.FiveThrough(spot).ToArray() is { Length: > 0 } five) EndWith(five);
        else if (Position.IsFull) EndInDraw();
        else GiveTurnTo(Position.Other(CurrentPlayer));
    }

    void EndWith(int[] five)
    {
        isPlaying = false;
        board.ShowFive(five);
        if (CurrentPlayer == Player.White)
        {
            screens.ShowLoss();
            return;
        }
        screens.ShowWin();
        After(victoryDelay, AdvanceToNextLevel);
    }

    void EndInDraw()
    {
        isPlaying = false;
        screens.ShowDraw();
    }
}
