namespace Whale.SportsBoard;

/// <summary>A board game against the computer. It shows whose turn it is and how the game ended.</summary>
public abstract class BoardGame : Game
{
    const float WaitingSize = 0.8f;

    /// <summary>Seconds for which the last move stays visible before the result page opens.</summary>
    const float LastMoveSeconds = 0.6f;

    public Node losePanel, child, computer;
    public Label stateText, computerText, endText;
    public Picture winImage, endFace;

    protected override void ResetRound() => winImage.Node.Hide();

    /// <summary>Highlights the player whose turn it is.</summary>
    protected void ShowTurn(bool isChilds)
    {
        Highlight(child, isChilds);
        Highlight(computer, !isChilds);
    }

    static void Highlight(Node player, bool isOn)
    {
        player.StopTweens();
        if (isOn)
        {
            player.UniformScale = 1;
            player.ScaleTo(1.08f, 0.5f).Ease(Ease.InOut).PingPong().Repeat();
        }
        else player.ScaleTo(WaitingSize, 0.2f);
    }

    /// <summary>Shows a trophy above the board after a won game, and then starts the next game.</summary>
    protected void WinAndContinue(float after)
    {
        Win(Play, after);
        winImage.Node.Show();
        winImage.Node.UniformScale = 0;
        winImage.ScaleTo(1, 0.4f).Delay(1.2f).Ease(Ease.OutBack);
    }

    protected void Lose()
    {
        (endText.Text, endFace.Art) = ("你输了！", Art.Emoji("person-frowning"));
        LoseUnlessRecord(losePanel, after: LastMoveSeconds);
    }

    protected void EndInDraw()
    {
        (endText.Text, endFace.Art) = ("平局！", Art.Emoji("child"));
        End(losePanel, LastMoveSeconds);
    }
}
