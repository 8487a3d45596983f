namespace Whale.Shooters.Crosshair;

/// <summary>Templates of the six kinds of planes, and of the pilot who floats down after a hit.</summary>
static class Planes
{
    public static readonly Template[] All =
    [
        Plane(Props.BluePlane, () => new() { speed = 1.6f, scoreValue = 10 }),
        Plane(Props.RedPlane, () => new() { speed = 2.6f, scoreValue = 15 }),
        Plane(Props.YellowPlane, () => new() { speed = 1.8f, scoreValue = 15, useWavyMovement = true }),
        Plane(Props.GreenPlane, () => new() { speed = 2, scoreValue = 20, canChangeDirection = true }),
        Plane(Props.PurplePlane, () => new() { speed = 1.6f, scoreValue = 20, isBlinking = true }),
        Plane(Props.OrangePlane, () => new() { speed = 3, scoreValue = 30, useWavyMovement = true, wavyAmplitude = 2.4f }),
    ];

    /// <summary>A pilot who floats down with a parachute.</summary>
    public static readonly Template PilotWithParachute = new("Pilot", node =>
    {
        node.AddPicture(Art.Emoji("parachute"), 1.5f);
        node.Add<Parachute>();
    });

    public static Template Plane(Art look, Func<PsPlane> createPlane) => new("Plane", node =>
    {
        node.AddPicture(look, 3).With(new BoxCollider2D { Size = new(2.9f, 1.8f), IsTrigger = true });
        node.Add(createPlane());
    });
}
