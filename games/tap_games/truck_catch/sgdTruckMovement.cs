namespace Whale.TapGames.TruckCatch;

/// <summary>Moves the trucks past the funnel again and again, faster with each level.</summary>
public sealed class sgdTruckMovement : Component
{
    /// <summary>Distance between two trucks, in units.</summary>
    const float Gap = 11.3f;

    /// <summary>Horizontal positions at which a truck appears and disappears, both off-screen.</summary>
    const float From = -17, To = From + 3 * Gap;

    public sgdTruckScoreCalculator[] trucks = [];

    /// <summary>Units per second.</summary>
    static float SpeedAt(int level) => 3.6f + 0.15f * level;

    public void LineUp()
    {
        for (var i = 0; i < trucks.Length; i++)
        {
            Place(trucks[i], To - (i + 2) * Gap);
            trucks[i].ScoreMultiplier(level: 1);
        }
    }

    public void Drive(int level)
    {
        foreach (var truck in trucks)
        {
            var x = truck.truck.Node.Position2D.X;
            truck.truck.Velocity = new(SpeedAt(level), 0);
            foreach (var wheel in truck.wheels) wheel.LocalAngle -= SpeedAt(level) * 80 * Time.Delta;
            if (x < To) continue;
            Place(truck, x - To + From);
            truck.ScoreMultiplier(level);
        }
    }

    static void Place(sgdTruckScoreCalculator truck, float x) =>
        truck.truck.Node.Position2D = truck.truck.Node.Position2D with { X = x };
}
