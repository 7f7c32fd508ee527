namespace Game; class Temp;
