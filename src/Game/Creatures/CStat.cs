namespace Game;

/// <summary>The battle stats of a monster: points, then rates in 1/10000, then speeds and range in 1/100.</summary>
public class CStat
{
    public int nHP, nAtk, nDef;
    public int nCriProb, nCriAtk, nAvoidProb, nDmgDecrease;
    public int nMoveSpeed, nAtkRange, nAtkSpeed;

    public void Clear()
    {
        nHP = nAtk = nDef = 0;
        nCriProb = nCriAtk = nAvoidProb = nDmgDecrease = 0;
        nMoveSpeed = nAtkRange = nAtkSpeed = 0;
    }
}
