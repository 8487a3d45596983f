namespace Whale.Runners.RoadRunner;

static class Tumbling
{
    /// <summary>Throws a car into the air, where it tumbles until it comes to rest.</summary>
    public static void Tumble(this Node car, Vector3 velocity, Dice random)
    {
        car.Add(new BoxCollider3D { Size = new(1.25f, 1.05f, 2.4f), Offset = new(0, 0.6f, 0), Bounce = 0.35f, Friction = 0.5f });
        var angularVelocity = new Vector3(random.Range(-300f, 300f), random.Range(-200f, 200f), random.Range(-300f, 300f));
        car.Add(new Body3D { Velocity = velocity, AngularVelocity = angularVelocity });
    }
}
