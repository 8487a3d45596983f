namespace Whale.SportsBoard.FlickSoccer;

/// <summary>What is read beside the field: the time, the goals of both sides, and how long a turn lasts.</summary>
public sealed class Scoreboard : Component
{
    public Clock clock;
    public required Picture[] flags;
    public required Label[] names, goals;
    public required Bar[] bars;
    public required Button[] formationButtons;

    zmzqPlayerAI[] teams = [];

    public void Begin(zmzqPlayerAI[] teams, float seconds, Action end)
    {
        this.teams = teams;
        clock.Begin(seconds, end);
        for (var i = 0; i < teams.Length; i++)
        {
            flags[i].Art = Props.Flags[teams[i].playerFlag];
            names[i].Text = teams[i].playerName;
            formationButtons[i].Node.IsActive = teams[i].isHuman;
        }
    }

    public void Cheer(zmzqPlayerAI scorer) => goals[Array.IndexOf(teams, scorer)].Pop(1.6f);

    protected override void OnUpdate()
    {
        for (var i = 0; i < teams.Length; i++)
        {
            goals[i].Text = $"{teams[i].goals}";
            bars[i].Share = teams[i].timeLeft;
        }
    }
}
