namespace Whale.Shooters.PlanetDefence;

/// <summary>
/// The planet. It sleeps until a round begins. Then it smiles, and looks worried for a moment after each hit. The prefix <c>bwxx</c>, which
/// all classes of this game have, is short for the name of the scene, baoweixingxing.
/// </summary>
public sealed class bwxxPlanet : Component
{
    const float WorrySeconds = 1.2f;

    /// <summary>
    /// Number of ships that can reach the planet until the round ends, if each has a <see cref="bwxxEnemy.damage"/> of 1. Each round begins
    /// with the value that the scene sets.
    /// </summary>
    public int health = 5;

    int fullHealth;

    public float HealthFraction => (float)health / fullHealth;

    protected override void OnCreate() => fullHealth = health;

    public void Reset()
    {
        health = fullHealth;
        FallAsleep();
    }

    public void FallAsleep()
    {
        Cancel(Smile); // A hit may have planned the next smile.
        this.SetPicture(Props.SleepingPlanet);
        Appear();
    }

    public void WakeUp()
    {
        Smile();
        Appear();
        this.PunchScale(1.15f);
    }

    /// <summary>Lets the planet grow to its full size, in case it has vanished.</summary>
    void Appear()
    {
        this.StopTweens();
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    void Smile() => this.SetPicture(Props.Planet);

    public void TakeDamage(int damage)
    {
        if (World.Find<bwxxGame>() is not { gameActive: true } game) return;
        health = Math.Max(0, health - damage);
        game.ShowHealth();
        this.SetPicture(Props.WorriedPlanet);
        // An earlier hit may already have planned the next smile.
        Cancel(Smile);
        ShakeScreen();
        if (health == 0)
        {
            game.EndGame();
            return;
        }
        After(WorrySeconds, Smile);
        this.PunchScale(0.9f);
    }

    /// <summary>Shrinks the planet until it disappears.</summary>
    public void Vanish()
    {
        this.StopTweens();
        this.ScaleTo(0, 0.7f).Ease(Ease.InBack).Then(ShowPuff);
    }

    void ShowPuff() => Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Puff, width: 14);
}
