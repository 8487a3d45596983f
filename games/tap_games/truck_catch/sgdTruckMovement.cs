namespace Whale.TapGames.TruckCatch;

/// <summary>Moves the trucks past the funnel again and again, faster with each level.</summary>
public sealed class sgdTruckMovement : Component
{
    /// <summary>Distance between two trucks, in units.</summary>
    const float TruckDistance = 11.3f;

    /// <summary>Horizontal position at which a truck appears, off-screen.</summary>
    const float From = -17;

    /// <summary>Horizontal position at which a truck disappears, off-screen. Three trucks fit between the two positions.</summary>
    const float To = From + 3 * TruckDistance;

    /// <summary>Horizontal position of the first truck at the start of a round, just before the funnel.</summary>
    const float FirstTruckX = To - 2 * TruckDistance;

    const float WheelDegreesPerUnit = 80;

    /// <summary>Increase in the speed of the trucks with each level, in units per second.</summary>
    const float SpeedIncrease = 0.15f;

    /// <summary>Speed of the trucks in the first level, in units per second.</summary>
    public float speed = 3.75f;

    /// <summary>The trucks, at most three.</summary>
    public sgdTruckScoreCalculator[] trucks = [];

    /// <summary>Puts the trucks one behind the other for a new round. All but the first one are off-screen.</summary>
    public void LineUp()
    {
        for (var i = 0; i < trucks.Length; i++)
        {
            MoveTo(trucks[i], FirstTruckX - i * TruckDistance);
            trucks[i].ScoreMultiplier(level: 1); // prepares the truck for its next run
        }
    }

    public void Drive(int level)
    {
        var levelSpeed = speed + SpeedIncrease * (level - 1);
        foreach (var truck in trucks)
        {
            truck.truckBody.Velocity = new(levelSpeed, 0);
            foreach (var wheel in truck.wheels) wheel.LocalAngle -= levelSpeed * WheelDegreesPerUnit * Time.Delta;

            var x = truck.truckBody.Node.Position2D.X;
            if (x < To) continue;
            var distanceBeyondEnd = x - To;
            MoveTo(truck, From + distanceBeyondEnd);
            truck.ScoreMultiplier(level);
        }
    }

    static void MoveTo(sgdTruckScoreCalculator truck, float x)
    {
        var node = truck.truckBody.Node;
        node.Position2D = node.Position2D with { X = x };
    }
}
