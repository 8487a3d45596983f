namespace Whale.Tests.Games;

/// <summary>Begins rounds in which a test can press a single button, because the press may change the page or end the round.</summary>
static class ButtonRounds
{
    /// <summary>Begins a new round for each button that a child can press during a round.</summary>
    /// <param name="start">Seconds from the start of the round until the button can be pressed.</param>
    public static IEnumerable<(Play Play, Button Button)> Begin(string game, float start, int seed = 0)
    {
        for (var index = 0; ; index++)
        {
            var play = Play.WithSeed(seed, () => GameTrial.Open(game)).Play.Wait(start);
            var buttons = play.World.FindAll<Button>().FindAll(button => button.IsUsable);
            if (index >= buttons.Count) yield break;
            yield return (play, buttons[index]);
        }
    }
}
