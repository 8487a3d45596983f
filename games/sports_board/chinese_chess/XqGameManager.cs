namespace Whale.SportsBoard.ChineseChess;

/// <summary>Lets Red and Black move alternately, until one side has no legal move or neither side can win.</summary>
public sealed class XqGameManager : BoardGame
{
    /// <summary>Seconds between a won game and the next one.</summary>
    const float autoRestartDelay = 4;

    const float CheckWarningDuration = 1;

    public XqBoardManager board;
    public XqAIPlayer opponent;

    /// <summary>Label that warns the child when their general is in check.</summary>
    public Label checkWarningText;

    public BoardState BoardState { get; private set; } = BoardState.Start;
    public XqPieceColor CurrentTurn { get; private set; }

    public XqPieceColor ChildsColor => XqRuleEngine.Other(opponent.AIColor);
    public bool IsChildsTurn => IsPlaying && CurrentTurn == ChildsColor;

    protected override void ResetRound()
    {
        base.ResetRound();
        opponent.Stop();
        BoardState = BoardState.Start;
        board.Node.Hide();
        checkWarningText.Node.Hide();
    }

    protected override void Begin()
    {
        board.Node.Show();
        board.InitializeBoard(BoardState);
        computerText.Text = $"{opponent.Difficulty}级";
        Sound.Play(Sounds.Go);
        GiveTurnTo(XqPieceColor.Red);
    }

    /// <param name="level">Difficulty of the computer player. Above the highest one, the highest one applies.</param>
    protected override void SwitchLevel(int level)
    {
        opponent.Difficulty = level;
        Play();
    }

    /// <summary>Makes a legal move for the side whose turn it is.</summary>
    public void MakeMove(Move move)
    {
        BoardState = BoardState.After(move);
        board.MovePiece(move);
        CheckGameState(XqRuleEngine.Other(CurrentTurn));
    }

    /// <summary>Ends the game if it is decided. Otherwise, gives the turn to the next side.</summary>
    void CheckGameState(XqPieceColor next)
    {
        var canMove = XqRuleEngine.GetPossibleMoves(BoardState, next).Any();
        if (!canMove) EndWithLossOf(next);
        else if (XqRuleEngine.IsDraw(BoardState, ChildsColor)) EndInDraw();
        else GiveTurnTo(next);
    }

    void GiveTurnTo(XqPieceColor color)
    {
        CurrentTurn = color;
        stateText.Text = color == XqPieceColor.Red ? "红方回合" : "黑方回合";
        ShowTurn(isChildsTurn: color == ChildsColor);
        if (color == opponent.AIColor) opponent.Answer(this);
        else if (XqRuleEngine.IsInCheck(BoardState, color)) WarnOfCheck();
    }

    void WarnOfCheck()
    {
        board.ShowCheck(ChildsColor);
        checkWarningText.ShowBriefly(CheckWarningDuration);
        Sound.Play(Sounds.Knock);
    }

    void EndWithLossOf(XqPieceColor loser)
    {
        board.ShowFallOfGeneral(loser);
        if (loser == ChildsColor)
        {
            Lose();
            return;
        }
        opponent.CountWinOfChild();
        WinAndContinue(autoRestartDelay);
    }
}
