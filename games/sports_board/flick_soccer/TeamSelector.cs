namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Lets a player choose a team and a formation. It also shows the strengths of the team.</summary>
public sealed class TeamSelector : Component
{
    /// <summary>Highest value on the bars that show the strengths of a team.</summary>
    const float barScaleDivider = 10;

    // Settings that store the choice, for each side.
    static readonly string[] TeamKeys = ["PlayerFlag", "Player2Flag"];
    static readonly string[] FormationKeys = ["PlayerFormation", "Player2Formation"];

    public Label caption;
    public Picture flag;
    public Picture formationPicture;
    public Bar powerBar;

    /// <summary>Shows how much additional time the team has for each turn.</summary>
    public Bar timeBar;

    public Bar aimBar;
    public Button teamNext;
    public Button teamPrevious;
    public Button formationNext;
    public Button formationPrevious;

    /// <summary>0 for the player whose team attacks to the right, 1 for the other one.</summary>
    public required int side;

    int team;
    int formation;

    protected override void OnStart()
    {
        teamNext.OnClick(() => Show(team + 1, formation));
        teamPrevious.OnClick(() => Show(team - 1, formation));
        formationNext.OnClick(() => Show(team, formation + 1));
        formationPrevious.OnClick(() => Show(team, formation - 1));

        // Begins with the last choice. At first, player 1 has the first team, and player 2 the second one.
        var lastTeam = Settings.GetTeam(TeamKeys[side], fallback: side);
        var lastFormation = Settings.GetFormation(FormationKeys[side]);
        Show(lastTeam, lastFormation);
    }

    public void SaveChoice()
    {
        Settings.Set(TeamKeys[side], team);
        Settings.Set(FormationKeys[side], formation);
    }

    void Show(int newTeam, int newFormation)
    {
        // The first one follows after the last one, and the other way round.
        team = (newTeam + Props.Flags.Length) % Props.Flags.Length;
        flag.Art = Props.Flags[team];
        var formationPictures = Props.Formations[side];
        formation = (newFormation + formationPictures.Length) % formationPictures.Length;
        formationPicture.Art = formationPictures[formation];

        var strengths = zmzqTeamsManager.getTeamSettings(team);
        powerBar.Fraction = strengths.Power / barScaleDivider;
        timeBar.Fraction = strengths.Time / barScaleDivider;
        aimBar.Fraction = strengths.Aim / barScaleDivider;
    }
}
