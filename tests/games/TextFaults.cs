namespace Whale.Tests.Games;

/// <summary>Texts that a game has forgotten to show or to update while simulated players played it.</summary>
/// <param name="IsScoreHidden">Whether most of the scores that the players reached never appeared on the screen.</param>
/// <param name="MissingTexts">Texts on the page of the round that never appeared.</param>
/// <param name="IdleCounters">Texts whose number was always the same.</param>
/// <param name="BlankResults">Titles of the result pages on which a text was empty.</param>
sealed record TextFaults(bool IsScoreHidden, string[] MissingTexts, string[] IdleCounters, string[] BlankResults)
{
    public static readonly TextFaults None = new(IsScoreHidden: false, MissingTexts: [], IdleCounters: [], BlankResults: []);
}
