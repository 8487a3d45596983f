namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Shows the clock, the score, and the time that is left for each turn.</summary>
public sealed class Scoreboard : Component
{
    /// <summary>Duration of a football match, which the stopped clock shows during a penalty shoot-out.</summary>
    const float FullTime = 90 * 60;

    public RoundClock clock;
    public required Picture[] flags;
    public required Label[] names;
    public required Label[] goalLabels;
    public required Bar[] bars;
    public required Button[] formationButtons;

    /// <summary>For each team, the lights that show the results of its penalty kicks.</summary>
    public required Picture[][] penaltyLights;
    public Node penaltyLightsRow;

    zmzqPlayerAI[] teams = [];

    public void Begin(zmzqPlayerAI[] teams)
    {
        this.teams = teams;
        for (var i = 0; i < teams.Length; i++)
        {
            flags[i].Art = Props.Flags[teams[i].playerFlag];
            names[i].Text = teams[i].playerName;
        }
    }

    public void StartClock(float seconds, Action end)
    {
        ShowParts(isTimed: true);
        clock.Begin(seconds, end);
    }

    public void ShowPenaltyLights()
    {
        ShowParts(isTimed: false);
        // The clock only shows the full time, and doesn't run.
        clock.Begin(FullTime, end: () => { });
        clock.Stop();
        foreach (var light in penaltyLights.SelectMany(side => side)) light.Art = Props.NoKick;
    }

    /// <param name="isTimed">False for a penalty shoot-out, which has lights instead of limited time.</param>
    void ShowParts(bool isTimed)
    {
        penaltyLightsRow.IsActive = !isTimed;
        foreach (var bar in bars) bar.Node.IsActive = isTimed;
        for (var i = 0; i < teams.Length; i++) formationButtons[i].Node.IsActive = isTimed && teams[i].isHuman;
    }

    public void ShowKick(zmzqPlayerAI kicker, int number, bool isGoal)
    {
        var light = penaltyLights[Array.IndexOf(teams, kicker)][number];
        light.Art = isGoal ? Props.Ball : Props.MissedKick;
        light.PunchScale(1.5f);
    }

    public void Cheer(zmzqPlayerAI scorer) => goalLabels[Array.IndexOf(teams, scorer)].PunchScale(1.6f);

    protected override void OnUpdate()
    {
        for (var i = 0; i < teams.Length; i++)
        {
            goalLabels[i].Text = $"{teams[i].goals}";
            bars[i].Fraction = teams[i].timeLeft; // a fraction as well, not seconds
        }
    }
}
