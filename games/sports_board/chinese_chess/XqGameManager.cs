namespace Whale.SportsBoard.ChineseChess;

/// <summary>Lets Red and Black move by turns until one of them has no move left, or neither can win.</summary>
public sealed class XqGameManager : Single<XqGameManager>
{
    public enum GameState
    {
        Start,
        Playing,
        RedWin,
        BlackWin,
        Draw,
    }

    /// <summary>Seconds from a win to the next game.</summary>
    const float autoRestartDelay = 4;

    public XqBoardManager board;
    public XqAIPlayer opponent;
    public XqUIManager screens;

    public Position Position { get; private set; } = Position.Start;
    public GameState CurrentState { get; private set; }
    public XqPieceColor CurrentTurn { get; private set; }

    public bool IsChildsTurn => CurrentState == GameState.Playing && CurrentTurn == XqPieceColor.Red;

    /// <summary>Back to the start panel.</summary>
    public void InitGame()
    {
        Cancel(StartGame);
        opponent.Stop();
        CurrentState = GameState.Start;
        board.Node.Hide();
        screens.ShowStart();
    }

    /// <summary>Begins a game, also while another one runs.</summary>
    public void StartGame()
    {
        Cancel(StartGame);
        (Position, CurrentState) = (Position.Start, GameState.Playing);
        board.Node.Show();
        board.InitializeBoard(Position);
        screens.ShowGame(opponent.GetDifficultyName());
        Sound.Play(Sounds.Go);
        GiveTurnTo(XqPieceColor.Red);
    }

    /// <summary>Whoever's turn it is makes a move that the rules allow.</summary>
    public void MakeMove(Move move)
    {
        Position = Position.After(move);
        board.MovePiece(move);
        CheckGameState(XqRuleEngine.Other(CurrentTurn));
    }

    void CheckGameState(XqPieceColor next)
    {
        if (!XqRuleEngine.GetPossibleMoves(Position, next).Any()) EndWithLossOf(next);
        else if (XqRuleEngine.IsDraw(Position)) EndInDraw();
        else GiveTurnTo(next);
    }

    void GiveTurnTo(XqPieceColor color)
    {
        CurrentTurn = color;
        screens.ShowTurn(color);
        opponent.OnTurnChanged(color);
        if (color != XqPieceColor.Red || !XqRuleEngine.IsInCheck(Position, color)) return;
        board.ShowCheck(color);
        screens.ShowCheckWarning();
    }

    void EndWithLossOf(XqPieceColor loser)
    {
        board.ShowFall(loser);
        if (loser == XqPieceColor.Red)
        {
            CurrentState = GameState.BlackWin;
            screens.ShowLoss();
            return;
        }
        CurrentState = GameState.RedWin;
        screens.ShowWin();
        opponent.CountWinOfChild();
        After(autoRestartDelay, StartGame);
    }

    void EndInDraw()
    {
        CurrentState = GameState.Draw;
        screens.ShowDraw();
    }
}
