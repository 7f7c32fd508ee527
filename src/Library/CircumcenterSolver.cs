namespace QizoUtilities;

/// <summary>The sphere through four points. There is none, and its radius 0, when they lie in one plane.</summary>
public sealed class CircumcenterSolver
{
    /// <summary>The volume, as a share of the cube around the points, that is only left by rounding.</summary>
    const double Flat = 1e-12;

    double m_X0, m_Y0, m_Z0, m_Radius;

    public double[] Centre => [m_X0, m_Y0, m_Z0];
    public double Radius => m_Radius;
    public bool Valid => m_Radius != 0;

    /// <summary>Four points at equal steps on a line from the origin, through which no sphere goes.</summary>
    /// <param name="addZ">The length of a step.</param>
    public void Calculate(double addZ, double angleX, double angleY)
    {
        double tilt = double.DegreesToRadians(90 - angleY);
        double turn = double.DegreesToRadians(angleX);
        double[] step =
        [
            Math.Cos(tilt) * addZ,
            -Math.Sin(turn) * Math.Sin(tilt) * addZ,
            Math.Cos(turn) * Math.Sin(tilt) * addZ,
        ];
        double[] Point(int steps) => [.. step.Select(way => way * steps)];
        Calculate(Point(1), Point(2), Point(3), Point(4));
    }

    public void Calculate(double[] a, double[] b, double[] c, double[] d)
    {
        // a row a point: its distance from the origin squared, x, y, z, 1
        double[][] rows = [.. new[] { a, b, c, d }.Select(p => new[] { p[0] * p[0] + p[1] * p[1] + p[2] * p[2], p[0], p[1], p[2], 1 })];
        double Without(int column) => Determinant([.. rows.Select(row => row.Where((_, i) => i != column).ToArray())]);

        m_X0 = 0;
        m_Y0 = 0;
        m_Z0 = 0;
        m_Radius = 0;
        double volume = Without(0);
        double reach = new[] { a, b, c, d }.Max(static point => point.Max(Math.Abs));
        if (Math.Abs(volume) <= Flat * Math.Pow(reach, 3)) return;
        m_X0 = Without(1) / volume / 2;
        m_Y0 = -Without(2) / volume / 2;
        m_Z0 = Without(3) / volume / 2;
        m_Radius = Math.Sqrt(m_X0 * m_X0 + m_Y0 * m_Y0 + m_Z0 * m_Z0 - Without(4) / volume);
    }

    /// <summary>Expands along the first row.</summary>
    public static double Determinant(double[][] a) => a.Length == 1 ? a[0][0] : a[0].Select((value, column) =>
        (column % 2 == 0 ? value : -value) * Determinant([.. a.Skip(1).Select(row => row.Where((_, i) => i != column).ToArray())])).Sum();
}
